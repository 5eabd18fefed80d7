#pragma once
#include <vector>

#include "engine/component.h"
#include "engine/world.h"
#include "runner/core/dynamic_trigger.h"

namespace engine {
class Curve;
}

namespace game {

class LevelBlockBehaviour;

// Moves the hero along the track.
class CharacterPathKinematics : public engine::Component {
 public:
  void OffsetTo000(engine::Vec3 offset);  // the world moved back to the origin
  void SetInitialPathMesh(LevelBlockBehaviour&) {}
  void SetNextPathMesh(LevelBlockBehaviour&) {}
  void EnqueueDynamicTrigger(const DynamicTrigger& trigger);  // those that come first are the first
  void ClearDynamicTriggers() { DynamicTriggers.clear(); }

  void SuperJump(engine::Vec3 /*start*/, const engine::Curve&, float /*distance*/, bool /*shockwaveOnLand*/,
                 bool /*resetSpeedOnLand*/, bool /*animateCamera*/) {
    engine::Unbuilt("super jumps");
  }
  void AnticipateSuperJump() {}  // the pose before it, unless he is in the air or being saved
  void StartCheckpointCharge(float /*fov*/, float /*speedIncrease*/) { engine::Unbuilt("charging at checkpoints"); }
  void TriggerImpactAnimation() {}
  void EndCheckpointCharge() {}

  engine::Vec3 WorldSpacePosition{0}, CurrentLanePosition{0};
  float RunningSpeed = 0, CurrentSpeed = 2.5f;
  float RooftopHeight = 0;  // above 0 on rooftops
  int CurrentLane = 1;      // 0 to 2, from the left
  bool GameOver = false, CanMove = true, GodMode = false, IsDucking = false;
  std::vector<DynamicTrigger> DynamicTriggers;
};

}  // namespace game
