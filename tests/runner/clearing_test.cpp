// Which obstacles lie in the region that a power clears.
#include <gtest/gtest.h>

#include "runner/core/runner_events.h"
#include "runner/marker_run.h"
#include "runner/track/obstacles/collidable_object.h"

namespace game {
namespace {

using engine::Vec3;
using Type = ClearType;

struct Clearing : MarkerRun {
  Clearing() {
    Begin();
    run->RemoveAllLevelBlocks();
    run->LoadInitialWorldLevelBlock(nullptr);
    blockEnd = run->ActiveLevelBlockBehaviour->EndPosition.z;
  }
  // A box one unit wide, high and long.
  CollidableObject& Put(Vec3 position, CollidableTypes type = CollidableTypes::NonClimb) {
    auto& object = engine::NewObject("Box").Add<CollidableObject>();
    object.ObstacleSize = Vec3(1);
    object.CollidableType = type;
    object.runnerController = run;
    object.Node().SetPosition(position);
    run->NearObstacles.push_back(object);
    return object;
  }
  ~Clearing() { run->NearObstacles.clear(); }  // they belong to no pool
  float blockEnd = 0;
};

TEST(Clearing, ReachesByKind) {
  const struct {
    const char* what;
    Type type;
    float distance;
    Vec3 object;  // from where the clear is
    bool cleared;
    bool lane = false, ramp = false, onRoof = false, stops = false;
  } cases[] = {
      {"a blast reaches one ahead, whatever its distance", Type::Shield, 0.5f, {0, 0, 0.9f}, true},
      {"and no further", Type::Shield, 5, {0, 0, 1.1f}, false},
      {"a blow reaches as far as its distance", Type::SuperpowerHit, 3, {0, 0, 2.9f}, true},
      {"on all lanes", Type::SuperpowerHit, 3, {1.25f, 0, 2}, true},
      {"a snowball on its own", Type::SnowballHit, 3, {1.25f, 0, 2}, false},
      {"behind, too", Type::SuperpowerHit, 3, {0, 0, -3.9f}, true},
      {"but not what is passed", Type::SuperpowerHit, 3, {0, 0, -4.1f}, false},
      {"a wave clears at its height", Type::Shockwave, 3, {0, 0.6f, 0}, false},
      {"a blow at any", Type::SuperpowerHit, 3, {0, 0.6f, 0}, true},
      {"roofs keep their ramps", Type::SuperpowerHit, 3, {0, 0, 1}, false, false, true, true},
      {"from a wave they don't", Type::Shockwave, 3, {0, 0, 0}, true, false, true, true},
      {"a lane is cleared to its end", Type::LaneClearBlast, 2, {0, 0, 20}, true, true},
      {"beside it nothing", Type::LaneClearBlast, 2, {1.25f, 0, 20}, false, true},
      {"up to a ramp", Type::LaneClearBlast, 2, {0, 0, 20}, false, true, true, false, true},
  };
  Clearing test;
  const Vec3 position(0, 0, 10);
  for (auto& c : cases) {
    SCOPED_TRACE(c.what);
    CollidableObject& object =
        test.Put(position + c.object, c.ramp ? CollidableTypes::Ramp : CollidableTypes::NonClimb);
    bool stops = false;
    EXPECT_EQ(test.run->TryRemoveObstacle(object, position, c.distance, stops,
                                          test.run->ActiveLevelBlockBehaviour.Get(), c.onRoof, c.type, c.lane),
              c.cleared);
    EXPECT_EQ(stops, c.stops);
  }
  bool stops = false;
  EXPECT_FALSE(test.run->TryRemoveObstacle(test.Put({0, 0, test.blockEnd}), {0, 0, test.blockEnd}, 5, stops,
                                           test.run->ActiveLevelBlockBehaviour.Get(), false, Type::SuperpowerHit,
                                           false));
}

TEST(Clearing, HappensAtTheHeroUnlessSomethingElseFlies) {
  Clearing test;
  CollidableObject& left = test.Put({-1.25f, 0, 10});
  test.run->characterPathKinematics->WorldSpacePosition = {-1.25f, 0, 8};
  test.run->ClearObstaclesWithRaccoon({1.25f, 0, 10}, false);
  EXPECT_FALSE(left.Cleared);
  test.run->ClearObstaclesDisHit(5);
  EXPECT_TRUE(left.Cleared);
}

TEST(Clearing, ASecondLifesWaveLeavesNoWallWhereAWayUpWas) {
  Clearing test;
  test.Put({0, 0, 10}, CollidableTypes::Ramp);
  const CollidableObject* row[4] = {&test.Put({0, 0, 18}, CollidableTypes::Climb)};  // he would leap there
  for (int i = 1; i < 4; ++i) row[i] = &test.Put({0, 0, 14.0f - float(i)}, CollidableTypes::Climb);
  const CollidableObject& another = test.Put({0, 0, 24}, CollidableTypes::Climb);
  const CollidableObject& hurdle = test.Put({0, 1, 13.5f});
  bool stops = false;
  test.run->ClearObstacles(1, Type::SaveMe, stops, {0, 0, 9.5f}, false, 0);
  for (const CollidableObject* deck : row) EXPECT_TRUE(deck->Cleared);
  EXPECT_FALSE(another.Cleared);
  EXPECT_EQ(hurdle.Node().Position().y, 0);
}

TEST(Clearing, KnowsWhatStandsOnSomething) {
  Clearing test;
  CollidableObject& cart = test.Put({0, 0, 20});
  cart.ObstacleSize = {1, 1, 5};
  test.Put({1.25f, 1, 22});
  test.Put({0, 0, 22});
  test.Put({0, 1, 10});
  EXPECT_FALSE(test.run->GetPlaceableObjectOnObject(cart));
  CollidableObject& box = test.Put({0, 1, 22});
  EXPECT_EQ(test.run->GetPlaceableObjectOnObject(cart), &box);
}

TEST(Clearing, ForcedTakesWhatIsAsked) {
  const struct {
    ForcedClear what;
    size_t left;  // of one on the lane, one beside it, one in the next block, one that nothing breaks
  } cases[] = {{{.untilLevelBlockEnd = true}, 2},
               {{.untilLevelBlockEnd = true, .onlyOnLane = true}, 3},
               {{}, 1},
               {{.onlyOnLane = true}, 4},
               {{.includeNonCollidables = true}, 0}};
  for (auto& c : cases) {
    Clearing test;
    test.Put({0, 0, 10});
    test.Put({1.25f, 0, 10});
    test.Put({0, 0, test.blockEnd + 5});
    test.Put({0, 0, 20}, CollidableTypes::Indestructible);
    test.run->ClearAllNearAndFarObstacles(c.what);
    test.run->ProcessPlaceablesToDelete();
    EXPECT_EQ(test.run->NearObstacles.size(), c.left);
  }
}

}  // namespace
}  // namespace game
