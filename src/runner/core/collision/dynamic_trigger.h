#pragma once
#include "engine/geometry/math.h"
#include "runner/core/enums.h"

namespace game {

// A point of the track at which the hero's motion changes; his kinematics hold those that are still ahead.
struct DynamicTrigger {
  DynamicTriggerTypes Type;
  engine::Vec3 Position, TargetPosition{0};
};

}  // namespace game
