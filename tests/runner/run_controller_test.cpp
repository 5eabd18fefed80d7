// The run's own rules: its speed steps, its score, where the hero goes on after a crash, what his powers change.
#include <gtest/gtest.h>

#include "characters/items/player_attribute_manager.h"
#include "data/config/text_tables.h"
#include "engine/drawing/camera.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "runner/character/character_instance.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/rz_game_manager.h"
#include "runner/core/streaming/world_streaming_controller.h"
#include "runner/hero_run.h"
#include "runner/track/triggers/drown_trigger.h"

namespace game {
namespace {

using engine::Vec3;

struct SafeRun : HeroRun {
  SafeRun() { hero->GodMode = true; }
  void Seconds(float seconds) { Frames(int(seconds * 60 + 0.5f)); }
  float FarClip() { return Main::Instance().cameraFollowPlayer->camera->farClip; }

  // From its near edge on, on the list that ends with the test.
  template <class T = CollidableObject>
  T& Put(Vec3 place, Vec3 size, CollidableTypes type = CollidableTypes::Trigger) {
    T& object = MakeBoxObstacle<T>(place, size);
    object.CollidableType = type;
    run->NearObstacles.push_back(object);
    return object;
  }
  void EmptyRoad() {
    run->NearObstacles.clear();
    run->LowFarAwayObjects.clear();
  }
};

TEST(RunSpeed, FollowsTheStagesUnlessADebugPanelChooses) {
  SafeRun test;
  int& chosen = Main::Instance().RZGameMgr->m_GmCurrentSpeed;
  test.run->SetCurrentSpeed(16);
  test.run->SetCurrentSpeed(14);  // with a warning
  EXPECT_EQ(test.run->CurrentSpeed(), 14);
  chosen = 20;
  EXPECT_EQ(test.run->CurrentSpeed(), 20);
  test.run->SetCurrentSpeed(22);
  EXPECT_EQ(chosen, -1);
  EXPECT_EQ(test.run->CurrentSpeed(), 20);
  EXPECT_EQ(test.Data().CurrentSpeed, 20);
}

TEST(RunScore, CountsDistanceEnemiesAndBonuses) {
  for (int bonus : {0, 100}) {
    SafeRun test;
    const DefaultConfig& rates = DefaultConfigMgr::Get();
    Main::Instance().playerAttributeManager->m_BaseScoreAdd = bonus;
    test.Data().RaccoonsHit = 7;
    test.Data().killBossCnt = 1;
    test.Seconds(1);
    const float distance = test.Data().totalDistance * float(rates.rankDistance);
    const float expected = (1 + float(bonus) / 100) * (distance + float(rates.rankMonster * 7 + rates.rankBoss));
    EXPECT_GT(distance, 10);
    EXPECT_NEAR(float(test.Data().Score), expected, 3 * float(rates.rankDistance));  // it is counted once a unit
  }
}

// Sees where the hero is when it steps and when it goes.
class Witness : public PlaceableObject {
 public:
  void OnUpdate(float, CharacterPathKinematics& hero) override {
    atStep = hero.WorldSpacePosition.z;
    run->RemovePlaceableFromUpdate(*this);
    run->RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(*this);
  }
  void Deinit() override { atEnd = run->characterPathKinematics->WorldSpacePosition.z; }
  engine::Ref<RunnerController> run;
  float atStep = 0, atEnd = 0;
};
CLASS(Witness);

TEST(RunStep, ClipsAndObjectsComeBeforeTheHeroDespawnsAfterHim) {
  SafeRun test;
  float atClip = 0, before = 0;
  auto& animation = *test.Data().ActiveCharacter->mainCharacterAnimationController;
  animation.characterAnimationEvents->OnDuckEnd.Add(
      {test.run.Get(), [&] { atClip = test.hero->WorldSpacePosition.z; }});
  test.hero->QueueMoveAction(MoveActions::Down, true);
  for (int i = 0; i < 90 && atClip == 0; ++i) {
    before = test.hero->WorldSpacePosition.z;
    test.Frames();
  }
  EXPECT_EQ(atClip, before);

  Witness& witness = engine::NewObject("Witness").Add<Witness>();
  witness.run = test.run;
  test.run->AddPlaceableToUpdate(witness);
  before = test.hero->WorldSpacePosition.z;
  test.Frames();
  EXPECT_EQ(witness.atStep, before);
  EXPECT_EQ(witness.atEnd, test.hero->WorldSpacePosition.z);
  EXPECT_GT(witness.atEnd, before);
}

// Cleared, it is to stay for a moment; but he runs past it, and the pool hands it out again.
TEST(DelayedDespawn, DoesNotTakeWhatHasComeAgain) {
  SafeRun test;
  PlaceableObject& thing = test.Place("magnet", 30);
  test.run->DespawnLater(thing, 0.5f);
  test.Seconds(0.4f);
  EXPECT_TRUE(thing.Node().ActiveSelf());
  test.run->prefabPoolManager->Despawn(thing);
  test.run->RemovePlaceableObjectFromTheWorld(thing);
  ASSERT_EQ(&test.Place("magnet", 30), &thing);
  test.Seconds(0.2f);
  EXPECT_TRUE(thing.Node().ActiveSelf());

  test.run->DespawnLater(thing, 0.1f);
  test.Seconds(0.2f);
  EXPECT_FALSE(thing.Node().ActiveSelf());
}

TEST(SafePosition, IsInTheMiddleOfTheRoad) {
  SafeRun test;
  Vec3 spot(1.25f, 0.7f, 50);
  EXPECT_TRUE(test.run->FindSafePosition(spot));
  EXPECT_EQ(spot, Vec3(0, 0, 50));
}

TEST(SafePosition, LiesBehindAllWaterThatFollows) {
  SafeRun test;
  test.EmptyRoad();
  const engine::Ref<WorldData> world = test.run->worldStreamingController->CurrentWorldData;
  test.run->worldStreamingController->CurrentWorldData = test.run->universeData->SideWorlds[0];
  test.Put<DrownTrigger>({0, 0, 100}, {4, 1, 10});
  test.Put<DrownTrigger>({0, 0, 111}, {4, 1, 5});
  test.Put<DrownTrigger>({1.25f, 0, 117}, {1, 1, 5});  // beside him
  Vec3 spot(0, 0, 95);
  EXPECT_TRUE(test.run->FindSafePosition(spot));
  EXPECT_EQ(spot, Vec3(0, 0, 117));
  test.EmptyRoad();
  test.run->worldStreamingController->CurrentWorldData = world;
}

TEST(SafePosition, OnRooftopsIsALongRoof) {
  const struct {
    const char* what;
    std::vector<std::pair<float, float>> roofs;  // z, length
    float z;                                     // 0: there is none
  } cases[] = {{"the first one ahead", {{45, 12}, {60, 12}, {80, 12}}, 60.5f},
               {"one behind him, when there is none ahead", {{45, 12}}, 45.5f},
               {"not a short one", {{60, 9}}, 0},
               {"none", {}, 0}};
  for (auto& c : cases) {
    SCOPED_TRACE(c.what);
    SafeRun test;
    test.EmptyRoad();
    test.hero->RooftopHeight = 4;
    for (auto [z, length] : c.roofs) test.Put({0, 0, z}, {4, 4, length}, CollidableTypes::Rooftop);
    Vec3 spot(1.25f, 4, 50);
    EXPECT_EQ(test.run->FindSafePosition(spot), c.z != 0);
    if (c.z != 0) {
      EXPECT_FLOAT_EQ(spot.z, c.z);
      EXPECT_NEAR(spot.y, 4, 0.01f);
    }
    test.EmptyRoad();
  }
}

TEST(Storm, LetsHimSeeTwiceAsFarUntilItsLastCallEnds) {
  SafeRun test;
  Main::Instance().cameraFollowPlayer->camera->farClip = 100.5f;
  test.run->ClearWithPower(5);
  EXPECT_EQ(test.FarClip(), 200);
  test.FramesOnAClearRoad(180);
  test.run->ClearWithPower(5);
  EXPECT_EQ(test.FarClip(), 200);
  test.FramesOnAClearRoad(180);
  test.run->Pause();
  test.Seconds(10);
  test.run->Resume(1);
  test.FramesOnAClearRoad(114);
  EXPECT_EQ(test.FarClip(), 200);
  test.FramesOnAClearRoad(12);
  EXPECT_EQ(test.FarClip(), 100);
}

TEST(Storm, LeavesHisSightAsItWasWhateverAKiteDoesMeanwhile) {
  for (bool kiteFirst : {false, true}) {
    SafeRun test;
    const float clip = std::floor(test.FarClip());
    if (kiteFirst) test.hero->StartKiting(0, 0);
    test.run->ClearWithPower(1);
    if (!kiteFirst) test.hero->StartKiting(0, 0);
    EXPECT_EQ(test.FarClip(), 4 * clip);
    if (kiteFirst) test.hero->StopKiting();
    test.Seconds(1.1f);
    if (!kiteFirst) test.hero->StopKiting();
    EXPECT_EQ(test.FarClip(), clip);
  }
}

// Both blow the same wind and let him see as far.
TEST(Storm, ItsWindBlowsUntilBothItAndASprintAreOver) {
  for (const float seconds : {2.0f, 8.0f}) {
    SafeRun test;
    const float clip = std::floor(test.FarClip());
    const auto blows = [&] { return test.run->characterController->effect_rush_02->Active(); };
    test.run->ClearWithPower(seconds);
    test.run->StartSuperpower();
    test.FramesOnAClearRoad(180);
    EXPECT_TRUE(test.run->InSuperpower && blows()) << seconds;
    EXPECT_EQ(test.FarClip(), 2 * clip);
    test.FramesOnAClearRoad(120);
    const bool isStormy = seconds > 5;
    EXPECT_FALSE(test.run->InSuperpower);
    EXPECT_EQ(blows(), isStormy);
    EXPECT_EQ(test.FarClip(), isStormy ? 2 * clip : clip);
    test.FramesOnAClearRoad(240);
    EXPECT_FALSE(blows());
    EXPECT_EQ(test.FarClip(), clip);
  }
}

TEST(Superpower, NeedsTheGroundAndCountsOnce) {
  SafeRun test;
  const float clip = std::floor(test.FarClip());
  test.hero->RooftopHeight = 4;
  test.run->StartSuperpower();
  EXPECT_FALSE(test.run->InSuperpower);
  test.hero->RooftopHeight = 0;
  test.run->StartSuperpower();
  test.run->StartSuperpower();
  EXPECT_TRUE(test.run->InSuperpower);
  EXPECT_EQ(test.Data().NumSuperpowersUsed, 1);
  EXPECT_EQ(test.FarClip(), 2 * clip);
  test.run->EndSuperpower();
  EXPECT_FALSE(test.run->InSuperpower);
  EXPECT_EQ(test.FarClip(), clip);
}

TEST(RunEnd, CanBeCalledFor) {
  SafeRun test;
  test.run->FinishRun();
  test.Frames(2);
  EXPECT_FALSE(Main::Instance().runnerManager->InRunner);
  EXPECT_EQ(test.Errors(), "");
}

TEST(RunEnd, EndsTheGuidesSlowMotion) {
  SafeRun test;
  test.run->TimeScale(0.5f, 20);
  EXPECT_EQ(engine::Time::Scale(), 0.5f);
  test.States().StateOf<RunnerState>().TryToEndGame(false);
  EXPECT_EQ(engine::Time::Scale(), 1);
  test.Frames(60);
  EXPECT_EQ(test.Errors(), "");
}

TEST(Teleport, ChangesTheWorldAtTheWhitesPeak) {
  SafeRun test;
  test.run->TriggerPortal(test.run->universeData->SideWorlds[0].Get(), PortalConfigType::SideWorld, true);
  int frames = 0;
  for (; test.run->IsTeleporting() && frames < 300; ++frames) test.Frames();
  EXPECT_NEAR(float(frames) / 60, 0.83f + 0.84f, 0.1f);
}

}  // namespace
}  // namespace game
