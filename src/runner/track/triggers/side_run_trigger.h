#pragma once
#include "runner/track/obstacles/collidable_object.h"

namespace game {

ENUM(SideRunTriggerType, None, In, Out)
ENUM(SideRunSide, None = -1, Left = 0, Right = 2)

// Between one of these and the next the hero can run along the wall beside the road: he swipes towards it from the lane
// next to it.
class SideRunTrigger : public CollidableObject {
 public:
  void Describe(engine::Fields&) override;
  void OnCustomTriggerEnter() override;
  void OnCustomTriggerExit() override;
  void ForceMoveToGround();  // he no longer looks as if he ran on a wall
  ObstacleCollisionConfig CollisionConfig() const override { return ObstacleCollisionConfig::Trigger; }

 private:
  void LeaveWall();

  SideRunTriggerType CollidableInOut = SideRunTriggerType::None;
  SideRunSide Side = SideRunSide::None;
  float SideRunHeight = 0;           // how high the hero runs on the wall
  float SideRunCamOffsetHeight = 0;  // how much higher still the camera goes
};

}  // namespace game
