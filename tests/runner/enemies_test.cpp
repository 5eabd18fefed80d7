// The kinds of raccoons beyond the plain one, and the things on the track that change how the hero moves.
#include <gtest/gtest.h>

#include "engine/interface/slider.h"
#include "foundation/logging/bl_log.h"
#include "runner/core/runner_events.h"
#include "runner/core/runner_state_data.h"
#include "runner/hud/character_hp_bar_controller.h"
#include "runner/powers/fever_controller.h"
#include "runner/powers/fever_manager.h"
#include "runner/raccoon_run.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "runner/track/raccoons/mad_scientist_raccoon_obstacle.h"
#include "runner/track/random_object.h"

int64_t AllocationsSoFar();  // counted by the test of the endless track

namespace game {
namespace {

TEST(Enemies, TheArmouredOneShowsItsBarAndTakesThreeBlows) {
  RaccoonRun test;
  RaccoonObstacle& raccoon = test.Put("armoured_raccoon", 20);
  engine::SceneObject& fill = *raccoon.Node().FindBelow("Fill");
  for (int left : {3, 2, 1}) {
    EXPECT_LT(test.Until([&] { return raccoon.Hp == left; }), 2);
    EXPECT_TRUE(fill.Active());
    EXPECT_NEAR(fill.LocalScale().x, float(left) / 3, 0.01f);
  }
  EXPECT_LT(test.Until([&] { return raccoon.Cleared; }), 2);
  EXPECT_FALSE(fill.Active());
  EXPECT_EQ(test.Data().RaccoonsHit, 3);
  EXPECT_EQ(test.Errors(), "");
}

TEST(Enemies, OnlyAJumpReachesAFlyer) {
  RaccoonRun test;
  RaccoonObstacle& passed = test.Put("flying_raccoon", 15);
  RaccoonObstacle& struck = test.Put("flying_raccoon", 40);
  test.Until([&] { return test.Ahead(passed) < -1; });
  EXPECT_EQ(test.Data().RaccoonsHit, 0);
  test.Until([&] { return test.Ahead(struck) < 7; });
  test.Move(MoveActions::Up);
  EXPECT_LT(test.Until([&] { return struck.Cleared; }), 1);
}

TEST(Enemies, TheScientistWarnsShootsAndRetreats) {
  RaccoonRun test;
  auto& scientist = test.Put<MadScientistRaccoonObstacle>("scientist", 60);
  const float z = scientist.Node().Position().z;
  test.Until([&] { return scientist.ActiveState == MadScientistRaccoonState::Warning; });
  EXPECT_NEAR(test.Ahead(scientist), 46, 1);
  EXPECT_FALSE(scientist.Projectile);
  test.Until([&] { return bool(scientist.Projectile); });
  EXPECT_NEAR(test.Ahead(scientist), 28, 1);

  scientist.OffsetWorld({0, 0, 100});  // as the shift of the origin does, in the middle of the retreat
  test.Frames(20);
  EXPECT_NEAR(scientist.Node().Position().z, z + 110, 0.01f);
  EXPECT_LT(test.Until([&] { return test.hero->GameOver; }), 2) << "the shot hits who stays in its lane";
  EXPECT_EQ(test.Errors(), "");
}

TEST(Enemies, TheBigScientistCountsAsAnElite) {
  RaccoonRun test;
  test.hero->GodMode = true;
  RaccoonObstacle& scientist = test.Put("big_scientist", 50);
  EXPECT_LT(test.Until([&] { return scientist.Cleared; }, 8), 8);
  EXPECT_EQ(test.Data().KillEliteCnt, 1);
}

TEST(Enemies, InAFeverHeSprintsFromOneToTheNext) {
  HeroRun test;
  test.hero->GodMode = true;
  test.run->feverController->AddEnergyByCoin(Main::Instance().feverManager->MaxEnergy);
  test.player.Tap("Runner/FeverButton");
  int chain = 0;
  for (int frame = 0; frame < 600; ++frame) {
    test.Frames();
    chain = std::max(chain, Main::Instance().feverManager->GetKillEnemy());
    if (frame % 30 != 0 || !test.hero->InFever || test.run->SprintTarget) continue;
    test.Move(test.hero->WorldSpacePosition.x < -0.6f ? MoveActions::Right : MoveActions::Left);
  }
  EXPECT_GE(chain, 2);
  EXPECT_EQ(test.Errors(), "");
}

TEST(Enemies, EvenTheFirstOfAKindTakesNoMemory) {
  RaccoonRun test;
  test.Lay("plain/gold");  // what a drawn block brings for the first time is not counted here
  test.hero->GodMode = true;
  bool newBlock = false;  // that may be larger than any before it
  RunnerEvents::Instance().OnLevelBlockSpawned.Add(
      {test.run.Get(), [&](const LevelBlockData&, engine::Vec3) { newBlock = true; }});
  auto meet = [&](const char* thing) {
    const float z = test.Put<PlaceableObject>(thing, 50).Node().Position().z;
    int64_t allocations = 0;
    while (test.hero->WorldSpacePosition.z < z + 45) {
      const int64_t before = AllocationsSoFar();
      test.run->OnUpdate();
      test.run->OnLateUpdate();
      if (!std::exchange(newBlock, false)) allocations += AllocationsSoFar() - before;
      test.EmptyTheRoad();
    }
    return allocations;
  };
  meet("raccoon");  // what any raccoon counts for
  BlLog::SetLevel(LogLevel::NONE);
  for (const char* thing : {"armoured_raccoon", "flying_raccoon", "scientist", "big_scientist", "jack", "rope"})
    EXPECT_EQ(meet(thing), 0) << thing;
}

TEST(Enemies, ASeasonWithoutAddOnsGivesNone) {
  HeroRun test;
  AddOnConfig config;
  EXPECT_EQ(config.GetRandomAddOn(), nullptr);
  config.AddOns = {&engine::NewObject("hat")};
  EXPECT_EQ(config.GetRandomAddOn()->Name(), "hat");
  EXPECT_EQ(AddOnConfig::ParseRaccoonConfigType("no season"), RaccoonsConfigType::Default);
}

TEST(TrackThings, TheSpringboardThrowsHimHigh) {
  RaccoonRun test;
  test.Put<PlaceableObject>("super_jump", 10);
  EXPECT_LT(test.Until([&] { return test.hero->AnimateSuperJump; }), 1);
  EXPECT_LT(test.Until([&] { return test.hero->WorldSpacePosition.y > 5.5f; }), 3);
  EXPECT_LT(test.Until([&] { return !test.hero->AnimateSuperJump; }), 3);
}

TEST(TrackThings, HeSlidesDownTheRope) {
  RaccoonRun test;
  test.Put<PlaceableObject>("rope", 10);
  EXPECT_LT(test.Until([&] { return test.hero->IsSliding(); }), 2);
  EXPECT_LT(test.Until([&] { return !test.hero->IsSliding(); }), 3);
  EXPECT_FALSE(test.hero->GameOver);
}

TEST(TrackThings, WaterIsJumpedOverOrDrownsHim) {
  RaccoonRun test;
  auto& jumped = test.Put<PlaceableObject>("water", 10);
  auto& entered = test.Put<PlaceableObject>("water", 40);
  test.Until([&] { return test.Ahead(jumped) < 3; });
  test.Move(MoveActions::Up);
  test.Until([&] { return test.Ahead(entered) < 3; });
  EXPECT_FALSE(test.hero->GameOver);
  EXPECT_LT(test.Until([&] { return test.hero->GameOver; }), 1);
}

TEST(TrackThings, ARandomPlacementDrawsByWeight) {
  HeroRun test;
  RandomObjectData random;
  for (const char* thing : {"water", "coin_box"}) {
    auto& choice = random.ChancePlaceables.emplace_back();
    choice.placeableProxyData = &engine::NewAsset<PlaceableProxyData>();
    choice.placeableProxyData->placeableData =
        engine::Resources::Load<PlaceableData>(std::string("track/things/") + thing);
  }
  random.ChancePlaceables[0].SpawnChance = 0;
  PlaceableObject* placed = random.SpawnPlaceableObject(*test.run, *test.run->prefabPoolManager, {0, 0, 90},
                                                        test.hero->WorldSpacePosition, Worlds::World1);
  ASSERT_TRUE(placed);
  EXPECT_TRUE(placed->Name().starts_with("CoinBox"));
}

TEST(TrackThings, TheDebugPanelGivesBoosts) {
  RaccoonRun test;
  test.run->pickUpsController->ShieldDebugToggle();
  test.run->pickUpsController->VacuumDebugToggle();
  test.run->pickUpsController->DoubleCoinsDebugToggle();
  test.Frames();
  for (const char* icon : {"Runner/Shield", "Runner/Magnet", "Runner/DoubleCoins"})
    EXPECT_TRUE(Player::Find(icon)) << icon;
}

TEST(TrackThings, TheBarOfHisHealthFollowsWhatItIsTold) {
  HeroRun test;
  engine::SceneObject& node = engine::NewObject("bar");
  auto& slider = node.Add<engine::Slider>();
  auto& bar = node.Add<CharacterHpBarController>();
  bar.InitHpBar(5);
  bar.SetHpBarProgress(8);
  EXPECT_EQ(slider.Value(), 5);
  bar.AddHpMax(10);
  bar.SetHpBarProgress(8);
  EXPECT_EQ(slider.Value(), 8);
}

}  // namespace
}  // namespace game
