// The hero's box among obstacles: how walls, steps, slides, roofs and triggers answer a move.
#include <gtest/gtest.h>

#include "engine/test_world.h"
#include "runner/box_obstacle.h"
#include "runner/core/collision/collision_controller.h"

namespace game {
namespace {

using namespace engine;

class TestObstacle : public CollidableObject {
 public:
  ObstacleCollisionConfig CollisionConfig() const override { return config; }
  void OnCustomTriggerEnter() override { heard += "enter "; }
  void OnCustomTriggerStay() override { heard += "stay "; }
  void OnCustomTriggerExit() override { heard += "exit "; }
  void OnCustomColliderEnter() override { heard += "touch "; }
  void OnCustomColliderExit() override { heard += "leave "; }
  ObstacleCollisionConfig config = ObstacleCollisionConfig::Collision;
  std::string heard;
};
CLASS(TestObstacle);

class Collision : public testing::Test {
 protected:
  TestObstacle& Put(Vec3 nearMiddle, Vec3 size) {
    TestObstacle& obstacle = MakeBoxObstacle<TestObstacle>(nearMiddle, size);
    active_.push_back(&obstacle);
    return obstacle;
  }
  CollideType Go(Vec3 from, Vec3 to, float targetX = 0) {
    move_ = {};
    move_.previousPosition = move_.triggerCenterPosition = from;
    move_.position = to;
    move_.targetPosition = {targetX, 0, to.z};
    return hero_.Collide(active_, move_, {});
  }
  void At(Vec3 expected) {
    EXPECT_NEAR(glm::distance(move_.position, expected), 0, 1e-3f)
        << move_.position.x << " " << move_.position.y << " " << move_.position.z;
  }

  TestWorld world_;
  CollisionController& hero_ = NewObject("hero").Add<CollisionController>();  // 0.5 wide, 1 high
  std::vector<Ref<PlaceableObject>> active_;
  CollisionController::Move move_;
};

TEST_F(Collision, WallsStopStepsAreClimbed) {
  TestObstacle& wall = Put({0, 0, 5}, {1, 2, 1});
  EXPECT_EQ(Go({0, 0, 4}, {0, 0, 4.5f}), CollideType::None);
  At({0, 0, 4.5f});
  EXPECT_TRUE(move_.onGround);
  EXPECT_EQ(Go({0, 0, 4}, {0, 0, 5}), CollideType::Front);
  At({0, 0, 4.73f});  // a margin before the wall
  EXPECT_EQ(move_.hit.collidableObject, &wall);
  EXPECT_EQ(hero_.LastCollidableObjectHit, &wall);

  Put({0, 0, 10}, {1, 0.3f, 3});
  EXPECT_EQ(Go({0, 0, 9}, {0, 0, 10.5f}), CollideType::ClipFront);
  At({0, 0.32f, 10.5f});
  EXPECT_TRUE(move_.onGround);
  EXPECT_NEAR(move_.offset.y, -0.32f, 1e-3f);
}

TEST_F(Collision, ARayMeetsTheNearestOfAllThings) {
  Put({0, 0, 8}, {1, 2, 1});
  Put({0, 0, 5}, {1, 2, 1}).config = ObstacleCollisionConfig::Trigger;
  auto hit = hero_.RaycastAllObstacles(active_, {0, 1, 0}, {0, 0, 1}, 10);
  ASSERT_TRUE(hit);
  EXPECT_FLOAT_EQ(hit->point.z, 5);
  EXPECT_FLOAT_EQ(hit->normal.z, -1);
  EXPECT_FALSE(hero_.RaycastAllObstacles(active_, {0, 1, 0}, {0, 0, 1}, 4));
}

TEST_F(Collision, AfterAWallTheLaneChangeGoesOn) {
  Put({0, 0, 5}, {1, 2, 1});
  EXPECT_EQ(Go({0, 0, 4.6f}, {0.4f, 0, 4.9f}, 1.25f), CollideType::ClipSideRight);
  At({1.25f, 0, 4.9f});
  EXPECT_NEAR(move_.offset.x, -1.25f, 1e-3f);
  EXPECT_EQ(Go({0, 0, 4.6f}, {-0.4f, 0, 4.9f}, -1.25f), CollideType::ClipSideLeft);
  Put({1.25f, 0, 4}, {1, 2, 3});  // beside him as well
  EXPECT_EQ(Go({0, 0, 4.6f}, {0.4f, 0, 4.9f}, 1.25f), CollideType::Front);
  EXPECT_EQ(Go({0, 0, 4}, {0.9f, 0, 4}, 1.25f), CollideType::Side);
}

TEST_F(Collision, JumpsLandOnRoofsAndStopBelowCeilings) {
  TestObstacle& roof = Put({0, 0, 5}, {1, 2, 5});
  roof.CollidableType = CollidableTypes::Ramp;
  EXPECT_EQ(Go({0, 2.3f, 6}, {0, 1.5f, 6.2f}), CollideType::None);
  At({0, 2.02f, 6.2f});
  EXPECT_TRUE(move_.onGround);
  EXPECT_TRUE(move_.isOnRamp);
  EXPECT_EQ(hero_.LastGroundCollidableObjectHit, &roof);
  Put({0, 5, 6}, {1, 1, 1});
  EXPECT_EQ(Go({0, 3, 6.5f}, {0, 4.5f, 6.5f}), CollideType::ClipUp);
  At({0, 3.98f, 6.5f});
  EXPECT_FALSE(move_.onGround);

  Vec3 ground(0, 6, 7);
  EXPECT_TRUE(hero_.FindGroundPosition(ground, false));
  EXPECT_NEAR(ground.y, 6, 0.01f);
  Vec3 nothing(9, 3, 9);
  EXPECT_FALSE(hero_.FindGroundPosition(nothing, false));
}

TEST_F(Collision, TriggersHearEnterStayAndExit) {
  TestObstacle& gate = Put({0, 0, 5}, {1, 2, 1});
  gate.config = ObstacleCollisionConfig::Trigger;
  EXPECT_EQ(Go({0, 0, 4}, {0, 0, 4.5f}), CollideType::None);
  EXPECT_EQ(gate.heard, "");
  Go({0, 0, 4.5f}, {0, 0, 5.5f});
  Go({0, 0, 5.5f}, {0, 0, 5.5f});  // standing inside
  Go({0, 0, 5.5f}, {0, 0, 6.1f});
  Go({0, 0, 6.5f}, {0, 0, 7});
  EXPECT_EQ(gate.heard, "enter touch stay stay exit leave ");
  At({0, 0, 7});
  Go({0, 0, 5}, {0, 0, 5.5f});
  hero_.ClearTriggers();
  EXPECT_EQ(gate.heard, "enter touch stay stay exit leave enter touch exit leave ");
}

}  // namespace
}  // namespace game
