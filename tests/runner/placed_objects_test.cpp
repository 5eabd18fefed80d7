// What stands on the track comes, moves, is cleared and goes, without a run around it.
#include <gtest/gtest.h>

#include "engine/test_world.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/game_time.h"
#include "runner/core/placed_objects.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/track/obstacles/collidable_object.h"

namespace game {
namespace {

using engine::Vec3;

class Box : public CollidableObject {
 public:
  void OnUpdate(float, CharacterPathKinematics&) override {
    ++updates;
    if (onUpdate) onUpdate();
  }
  bool UpdateOnCrash() const override { return false; }
  void HandleClear(ClearType, Vec3) override { wasCleared = true; }
  void Deinit() override {
    ++timesGone;
    if (onGone) onGone();
  }
  std::function<void()> onUpdate, onGone;
  int updates = 0, timesGone = 0;
  bool wasCleared = false;
};
CLASS(Box);

struct Placed : testing::Test {
  Placed() {
    GameTime::Reset();
    objects.SetUpObjects(engine::NewObject("Pools").Add<PrefabPoolManager>(), hero);
    objects.ActiveLevelBlockBehaviour = engine::NewObject("Block").Add<LevelBlockBehaviour>();
    objects.ActiveLevelBlockBehaviour->EndPosition = {0, 0, 100};
  }
  // One unit wide, high and long.
  Box& Put(float z, float x = 0) {
    Box& box = engine::NewObject("Box").Add<Box>();
    box.ObstacleSize = Vec3(1);
    box.CollidableType = CollidableTypes::NonClimb;
    box.Node().SetPosition({x, 0, z});
    objects.AddPlaceableObjectToTheWorld(box);
    return box;
  }
  void HeroAt(float z) {
    hero.WorldSpacePosition = {0, 0, z};
    objects.MoveObstaclesToNearObstaclesPool(5);
    objects.RemoveObstaclesFromTracking(7);
  }

  engine::TestWorld world;
  CharacterPathKinematics& hero = engine::NewObject("Hero").Add<CharacterPathKinematics>();
  PlacedObjects objects;
};

TEST_F(Placed, AreFarThenNearThenGone) {
  Box& box = Put(30);
  HeroAt(20);
  EXPECT_TRUE(objects.LowFarAwayObjects.Contains(box));
  HeroAt(26);
  EXPECT_FALSE(objects.LowFarAwayObjects.Contains(box));
  EXPECT_TRUE(objects.NearObstacles.Contains(box));
  HeroAt(37);
  EXPECT_EQ(box.timesGone, 0);
  HeroAt(39);
  EXPECT_EQ(box.timesGone, 1);
  EXPECT_TRUE(objects.NearObstacles.empty());
}

TEST_F(Placed, GoOnceAtTheEndOfAFrameAndTakeOthersAlong) {
  Box &box = Put(10), &onIt = Put(10);
  box.onGone = [&] { objects.RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(onIt); };
  for (int i = 0; i < 2; ++i) objects.RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(box);
  EXPECT_EQ(box.timesGone, 0);
  objects.ProcessPlaceablesToDelete();
  EXPECT_EQ(box.timesGone, 1);
  EXPECT_EQ(onIt.timesGone, 1);
  EXPECT_TRUE(objects.LowFarAwayObjects.empty());
}

TEST_F(Placed, WaitByTheRunsClock) {
  Box& box = Put(10);
  objects.DespawnLater(box, 0.15f);
  GameTime::Pause();
  GameTime::Advance(1);
  objects.DelayedDespawnOnUpdate();
  GameTime::Resume(1);
  for (int gone : {0, 1}) {
    GameTime::Advance(0.1f);
    objects.DelayedDespawnOnUpdate();
    EXPECT_EQ(box.timesGone, gone);
  }
}

TEST_F(Placed, AreUpdatedWhileOthersLeave) {
  Box &first = Put(10), &second = Put(10), &last = Put(10);
  for (Box* box : {&first, &second, &last}) objects.AddPlaceableToUpdate(*box);
  last.onUpdate = [&] {  // the list is walked from its end
    objects.RemovePlaceableFromUpdate(last);
    objects.RemovePlaceableFromUpdate(second);
  };
  objects.OnUpdatePlacables();
  EXPECT_EQ(first.updates, 1);
  EXPECT_EQ(second.updates, 0);
  objects.OnUpdatePlacables(true);  // these stop at a crash
  EXPECT_EQ(first.updates, 1);
}

TEST_F(Placed, AreClearedAroundTheHeroOnHisLane) {
  Box &hit = Put(12), &beside = Put(12, 1.25f), &beyond = Put(20), &nextBlock = Put(101);
  HeroAt(10);
  objects.ClearObstaclesDisHit(5);
  EXPECT_TRUE(hit.wasCleared);
  EXPECT_FALSE(beside.wasCleared || beyond.wasCleared);
  objects.ProcessPlaceablesToDelete();
  EXPECT_EQ(hit.timesGone, 1);

  objects.ClearAllNearAndFarObstacles({.untilLevelBlockEnd = true, .onlyOnLane = true});
  objects.ProcessPlaceablesToDelete();
  EXPECT_EQ(beyond.timesGone, 1);
  EXPECT_EQ(beside.timesGone + nextBlock.timesGone, 0);
  objects.RemoveObjects();
  EXPECT_EQ(nextBlock.timesGone, 1);
  EXPECT_TRUE(objects.NearObstacles.empty() && objects.LowFarAwayObjects.empty());
}

}  // namespace
}  // namespace game
