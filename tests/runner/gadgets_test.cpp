// The jetbike from its pickup to its portal, and the jetpack boss.
#include <gtest/gtest.h>

#include "animation/animation_state_machine.h"
#include "engine/clips/clip_animation.h"
#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"
#include "runner/character/add_ons/animated_add_on_controller.h"
#include "runner/character/character_instance.h"
#include "runner/character/fc_character_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/streaming/world_data.h"
#include "runner/powers/gadget_state.h"
#include "runner/powers/gadgets/gadgets_controller.h"
#include "runner/powers/gadgets/jetbike_animation_controller.h"
#include "runner/powers/gadgets/jetpack_boss_controller.h"
#include "runner/powers/jet_bike_controller.h"
#include "runner/powers/runner_gadgets_controller.h"
#include "runner/raccoon_run.h"
#include "shell/states/game_states.h"

namespace game {
namespace {

struct Ride : RaccoonRun {
  Ride() {
    Put<PlaceableObject>("jetbike", 10);
    EXPECT_LT(Until([&] { return gadgets.Enabled; }), 1);
    EXPECT_LT(Until([&] { return run->InGadgetStage; }), 4);
  }
  // With all that lies on the road; gives the seconds.
  template <class F>
  float RideUntil(F holds, float most) {
    int frames = 0;
    for (; !holds() && float(frames) < most * 60; ++frames) Frames();
    return float(frames) / 60;
  }
  // The rider's state on his way out.
  std::string Ending() {
    RideUntil([&] { return run->IsTeleporting(); }, 25);
    Frames(10);
    return gadgets.characterAnimationController->animationStateMachine->Layers[0].CurrentState->Name;
  }
  void ExpectOnFoot() {
    EXPECT_FALSE(gadgets.Enabled);
    EXPECT_FALSE(run->InGadgetStage);
    EXPECT_FALSE(gadgets.jetBikeController->Node().Active());
    EXPECT_EQ(gadgets.CurrentSpeedIncrease, 0);
    EXPECT_EQ(hero->CurrentRunnerState, MotionState::Running);
    EXPECT_FALSE(hero->IsDucking);
    EXPECT_EQ(Errors(), "");
  }
  RunnerGadgetsController& gadgets = *run->runnerGadgetsController;
};

TEST(Jetbike, TheChaseGetsFasterAndEndsInAPortal) {
  Ride test;
  test.hero->GodMode = true;
  EXPECT_LT(test.RideUntil([&] { return test.gadgets.CurrentSpeedIncrease > 0; }, 25), 25);
  const float speed = test.hero->RunningSpeed;
  EXPECT_NEAR(test.RideUntil([&] { return test.gadgets.CurrentSpeedIncrease >= 50; }, 10), 5, 0.1f);
  test.Frames(30);
  EXPECT_NEAR(test.hero->RunningSpeed, speed + 50, 1);
  EXPECT_EQ(test.Ending(), "Won");
  EXPECT_LT(test.RideUntil([&] { return !test.gadgets.Enabled; }, 20), 20);
  test.Frames(120);
  test.ExpectOnFoot();
  EXPECT_EQ(test.Data().CurrentWorld->World, Worlds::World1);
  EXPECT_NEAR(test.hero->RunningSpeed, 14, 0.1f) << "as before the ride";
  EXPECT_EQ(test.Data().GadgetsBox, std::vector{2}) << "what dropped at its end is a box of that speed";
}

// He is steered from the chase's last block on, and only the portal gives him back his moves.
TEST(Jetbike, AStormLeavesTheBountyAndThePortalAtItsEnd) {
  Ride test;
  test.hero->GodMode = true;
  const auto isSteered = [&] { return !test.run->runnerInputController->IsInputEnabled(); };
  EXPECT_LT(test.RideUntil(isSteered, 40), 40);
  test.run->ClearWithPower(8);
  EXPECT_LT(test.RideUntil([&] { return !isSteered(); }, 20), 6);
  test.Frames(30);
  test.ExpectOnFoot();
  EXPECT_EQ(test.Data().GadgetsBox, std::vector{2});
}

TEST(Jetbike, LetsNoFeverStopHimThatBeganInTheSameFrame) {
  RaccoonRun test;
  test.run->TriggerFever();
  test.run->TryStartGadget(GadgetType::JetBike);
  test.Frames(300);
  ASSERT_TRUE(test.run->InGadgetStage);
  const float z = test.hero->WorldSpacePosition.z;
  test.Frames(5);
  EXPECT_GT(test.hero->WorldSpacePosition.z, z);
  EXPECT_EQ(test.Errors(), "");
}

TEST(Jetbike, EndsTheProtectionOfAHeroWhoIsSavedRightBeforeIt) {
  RaccoonRun test;
  test.run->OnSaveMe(CrashMode::Normal);
  test.run->TryStartGadget(GadgetType::JetBike);
  EXPECT_FALSE(test.hero->IsSaveMeInProgress());
}

TEST(Jetbike, AHitCostsNothingAndSendsHimBack) {
  Ride test;
  test.Frames(120);
  const int health = test.Health();
  test.Move(MoveActions::Down, 10);
  EXPECT_TRUE(test.hero->IsDucking);
  test.Hit();
  EXPECT_EQ(test.Ending(), "Lost");
  EXPECT_LT(test.RideUntil([&] { return !test.gadgets.Enabled; }, 5), 5);
  test.Frames(90);
  test.ExpectOnFoot();
  EXPECT_EQ(test.Health(), health);
  EXPECT_FALSE(test.hero->GameOver);
  test.Move(MoveActions::Left, 10);
  EXPECT_EQ(test.hero->CurrentLane, 0);
}

TEST(Jetbike, CarriesNoSuperpower) {
  Ride test;
  test.run->StartSuperpower();
  test.Frames(30);
  EXPECT_FALSE(test.run->InSuperpower);
  test.Move(MoveActions::Left, 10);
  EXPECT_EQ(test.hero->CurrentLane, 0);
}

TEST(Jetbike, ARunThatEndsOnItLeavesNothingBehind) {
  Ride test;
  test.Frames(120);
  CharacterInstance& character = *test.Data().ActiveCharacter;
  test.States().FireAction(GameAction::Pause);
  test.Frames(30);
  test.States().FireAction(GameAction::No);
  test.Frames(120);
  EXPECT_FALSE(character.characterController->Node().GetBelow<JetBikeController>());
  EXPECT_TRUE(character.characterController->ActiveAddOns.empty());
  EXPECT_TRUE(character.animationStateMachine->Enabled());
  EXPECT_EQ(test.Errors(), "");
}

TEST(GadgetScreen, TheFirstJetbikeMakesTheHologramSolid) {
  TestGame game;
  game.EnterHub().States().ChangeState(GameStates::Gadget, engine::Value::Of(GadgetsStateData{}));
  game.Frames(40);
  auto& scene = dynamic_cast<GadgetsController&>(*game.States().CurrentState->sceneController);
  engine::Renderer& bike = *scene.Node().Find("Model/Hull")->Get<engine::Renderer>();
  const auto hologram = [&] { return bike.OwnMaterial()->Keyword("_HOLOGRAM_ON"); };
  EXPECT_TRUE(hologram());
  for (int bought = 1; bought <= 2; ++bought) {
    scene.RefreshGadgetScreen(bought);
    game.Frames(30);
    EXPECT_FALSE(hologram());
  }
  EXPECT_EQ(game.Errors(), "");
}

TEST(JetpackBoss, ArrivesAndLetsGoOfHisBoxWhenHeIsBeaten) {
  RaccoonRun test;
  auto& node = engine::Instantiate(*engine::Resources::Load<engine::SceneObject>("track/jetbike/jetpack_boss"));
  auto& boss = *node.Get<JetpackBossController>();
  boss.OnAwake();
  boss.Init();
  auto& events = dynamic_cast<JetpackBossAnimationEvents&>(*boss.BossAnimationController->baseAnimationEvents);
  std::string told;
  events.OnBossIntroEnd.Add({&boss, [&] { told += "here "; }});
  events.OnBoxReleased.Add({&boss, [&] { boss.ReleaseBox(); }});
  events.OnBossDefeatEnd.Add({&boss, [&] { told += "beaten"; }});
  for (auto action : {JetpackBossAction::IntroStartBox, JetpackBossAction::Defeat}) {
    boss.SetJetpackAction(action);
    for (int i = 0; i < 90; ++i) boss.TryUpdate(1 / 60.0f);
  }
  EXPECT_EQ(told, "here beaten");
  EXPECT_FALSE(boss.GadgetBox->Parent());
  boss.ReparentBox();
  EXPECT_TRUE(boss.GadgetBox->Parent());
  EXPECT_EQ(test.Errors(), "");
}

TEST(AnimatedAddOn, PlaysOnlyTheActionsThatItSupports) {
  RaccoonRun test;
  auto& node = engine::Instantiate(*engine::Resources::Load<engine::SceneObject>("track/jetbike/machine"));
  engine::SceneObject& hull = engine::NewObject("Hull", &node);
  auto& addOn = node.Add<AnimatedAddOnController>();
  addOn.animationStateMachine = node.Get<AnimationStateMachine>();
  addOn.animationStateMachine->CurrentAnimationSetIndex = addOn.animationStateMachine->FindAnimationSetIndex("Bike");
  addOn.animationStateMachine->SetTargetAnimation(&node.Add<engine::ClipAnimation>());
  addOn.SupportedActions = {CharacterAction::None, CharacterAction::Left};
  addOn.Init(test.run->characterController->jointsController);
  EXPECT_FALSE(node.Active());
  addOn.Enable(true);
  auto leanAfter = [&](CharacterAction action) {
    addOn.TrySetAnimationAction(action);
    for (int i = 0; i < 8; ++i) {
      addOn.OnUpdate(1 / 60.0f);
      test.Frames();
    }
    return std::abs(hull.Up().x);
  };
  EXPECT_LT(leanAfter(CharacterAction::Right), 0.01f);
  EXPECT_GT(leanAfter(CharacterAction::Left), 0.1f);
}

}  // namespace
}  // namespace game
