// The fever: what fills its gauge, and the way there and back.
#include <gtest/gtest.h>

#include "app/scripting/simulation.h"
#include "engine/interface/image.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/streaming/universe_data.h"
#include "runner/hero_run.h"
#include "runner/powers/fever_controller.h"
#include "runner/powers/fever_manager.h"
#include "shell/states/game_states.h"
#include "shell/states/ui_controller.h"

namespace game {
namespace {

struct FeverRun : HeroRun {
  FeverRun() : gauge(*Main::Instance().feverManager), fever(*run->feverController) {
    hero->GodMode = true;
    gauge.Init();  // he has found some coins
  }
  engine::SceneObject& OnDisplay(const char* name) {
    return *States().StateOf<RunnerState>().uiController->Node().FindBelow(name);
  }
  FeverManager& gauge;
  FeverController& fever;
};

TEST(Fever, FillsFromGoldAndRaccoonsPastItsMaximum) {
  FeverRun test;
  EXPECT_EQ(test.gauge.CurrectEnergy, 0);
  const int full = test.gauge.MaxEnergy;
  test.fever.AddEnergyByCoin(full - 5);
  test.run->AddToRaccoonBalanceAndUpdateUI(0);
  EXPECT_EQ(test.gauge.CurrectEnergy, full - 5);
  EXPECT_FALSE(test.gauge.CanUseFever());
  test.run->AddToRaccoonBalanceAndUpdateUI(4);
  EXPECT_EQ(test.gauge.CurrectEnergy, full + 15);
  EXPECT_TRUE(test.gauge.CanUseFever());
}

TEST(Fever, ShowsThatItIsReadyAndExplainsItselfThreeTimes) {
  FeverRun test;
  auto sees = [](const char* name) { return Player::Find(std::string("Runner/") + name) != nullptr; };
  test.Frames(60);
  for (int fever = 0; fever < 4; ++fever) {
    SCOPED_TRACE(fever);
    test.gauge.CurrectEnergy = test.gauge.MaxEnergy - 1;
    test.FramesOnAClearRoad(2);
    EXPECT_FALSE(sees("FeverReady") || sees("FeverHint"));
    ++test.gauge.CurrectEnergy;
    test.FramesOnAClearRoad(30);
    EXPECT_TRUE(sees("FeverReady"));
    EXPECT_EQ(sees("FeverHint"), fever < 3);
    test.FramesOnAClearRoad(180);
    EXPECT_TRUE(sees("FeverReady"));
    EXPECT_FALSE(sees("FeverHint"));
    test.gauge.Start();
  }
}

TEST(Fever, GainsNothingWhereItCannotBeUsed) {
  FeverRun test;
  bool* const reasons[] = {&test.hero->InFever, &test.run->InGadgetStage, &test.Data().IsBossFightActive};
  for (bool* reason : reasons) {
    *reason = true;
    test.fever.AddEnergyByCoin(10);
    *reason = false;
  }
  test.run->TriggerPortal(test.run->universeData->AllWorlds[1].Get(), PortalConfigType::Default, true);
  test.run->AddToRaccoonBalanceAndUpdateUI(1);
  EXPECT_EQ(test.gauge.CurrectEnergy, 0);
}

TEST(Fever, IsStartedRunThroughAndLeft) {
  FeverRun test;
  const int speed = test.run->CurrentSpeed();
  auto bar = [&] { return test.OnDisplay("feverProgressBar").Get<engine::Image>()->FillAmount(); };
  test.Frames(60);
  test.player.Tap("Runner/FeverButton");
  test.Frames(120);
  EXPECT_FALSE(test.hero->InFever) << "there was no energy";

  const int full = test.gauge.MaxEnergy;
  test.fever.AddEnergyByCoin(full);
  EXPECT_EQ(bar(), 1);
  test.player.Tap("Runner/FeverButton");
  test.Frames(120);
  EXPECT_TRUE(test.hero->InFever);
  EXPECT_EQ(bar(), 0);
  EXPECT_FALSE(test.OnDisplay("FeverUIPanel").ActiveSelf());
  for (int i = 0; i < 120 * 60 && test.hero->InFever; ++i) {
    test.hero->GodMode = true;
    LetBotPlay();
    test.Frames();
  }
  EXPECT_FALSE(test.hero->InFever);
  test.Frames(200);
  EXPECT_NE(test.Data().CurrentWorld, test.run->universeData->FeverWorld);
  EXPECT_LE(test.run->CurrentSpeed(), speed + 2);
  EXPECT_TRUE(test.OnDisplay("FeverUIPanel").ActiveSelf());
  test.gauge.Init();
  test.fever.AddEnergyByCoin(full);
  EXPECT_EQ(bar(), 0.5f) << "the next one is dearer";
  EXPECT_EQ(test.Errors(), "");
}

TEST(Fever, LetsNoSwipeThroughOnTheWayThereAlsoAfterAPause) {
  FeverRun test;
  test.run->TriggerFever();
  test.Frames(5);
  test.run->Pause();
  test.run->Resume(1);
  test.Move(MoveActions::Left, 3);
  EXPECT_EQ(test.hero->CurrentLane, 1);
  test.Frames(150);
  ASSERT_TRUE(test.hero->InFever);
  test.Move(MoveActions::Left, 3);
  EXPECT_EQ(test.hero->CurrentLane, 0);
}

// Else neither a save-me nor the result would ever come.
TEST(Fever, LetsACrashComeToItsEnd) {
  for (const bool crashesFirst : {true, false}) {
    SCOPED_TRACE(crashesFirst);
    FeverRun test;
    auto crash = [&] { test.hero->DefeatCharacter(test.Put(1, 50, {1, 1, 1})); };
    test.hero->GodMode = false;
    test.fever.AddEnergyByCoin(test.gauge.MaxEnergy);
    if (crashesFirst) crash();
    test.States().FireAction(GameAction::Fever);
    test.Frames(20);
    if (!crashesFirst) crash();
    test.Frames(3);
    test.Move(MoveActions::Up);
    test.Frames(200);
    EXPECT_NE(Player::State(), "Runner");
  }
}

// Else he would stand there until the run is reset.
TEST(Fever, ComesAlsoWhenSomethingCarriesHimOffAsItBegins) {
  using Hero = CharacterPathKinematics;
  const struct {
    const char* name;
    void (*begin)(Hero&);
  } pieces[] = {{"rooftops",
                 [](Hero& hero) {
                   hero.runnerController->StartRooftopTransition(true, {0, 9, 0});
                 }},
                {"kite", [](Hero& hero) { hero.StartKiting(2, 0); }},
                {"rope", [](Hero& hero) { hero.StartSliding(60, 0, 2); }},
                {"snowball", [](Hero& hero) { hero.StartSnowball(4); }},
                {"jump", [](Hero& hero) { hero.QueueMoveAction(MoveActions::Up, true); }},
                {"charge", [](Hero& hero) { hero.StartCheckpointCharge(60, 2); }}};
  FeverRun test;
  for (const bool feverFirst : {true, false}) {
    for (auto& piece : pieces) {
      SCOPED_TRACE(testing::Message() << piece.name << (feverFirst ? " after" : " before") << " the fever");
      if (!feverFirst) piece.begin(*test.hero);
      test.run->TriggerFever();
      if (feverFirst) piece.begin(*test.hero);
      test.FramesOnAClearRoad(150);
      EXPECT_TRUE(test.hero->InFever);
      const float z = test.hero->WorldSpacePosition.z;
      test.FramesOnAClearRoad(5);
      EXPECT_NE(test.hero->WorldSpacePosition.z, z) << "he stands";
      EXPECT_LT(test.hero->WorldSpacePosition.y, 0.1f);
      test.States().StateOf<RunnerState>().TryToEndGame(true);
      test.Frames(2);
      test.States().ChangeState(GameStates::Home);
      test.Frames(2);
      test.StartRun();
      test.hero->GodMode = true;
    }
  }
  EXPECT_EQ(test.Errors(), "");
}

TEST(Fever, LeavesTheWinterBehind) {
  FeverRun test;
  const auto& snow = Main::Instance().cameraFollowPlayer->WinterSceneEffect;
  for (auto& side : test.run->universeData->SideWorlds)
    if (side->World == Worlds::SideWorld1) test.run->TriggerPortal(side.Get(), PortalConfigType::SideWorld, true);
  test.Frames(150);
  EXPECT_TRUE(snow->ActiveSelf());
  test.run->TriggerFever();
  test.Frames(120);
  EXPECT_TRUE(test.hero->InFever);
  EXPECT_FALSE(snow->ActiveSelf());
  EXPECT_FALSE(test.OnDisplay("FreezeImg").ActiveSelf());
}

}  // namespace
}  // namespace game
