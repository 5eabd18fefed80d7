#include "runner/character/motion/triggers_ahead.h"

#include <limits>

#include "engine/objects/scene_object.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/core/runner_controller.h"

namespace game {

void TriggersAhead::Add(const DynamicTrigger& trigger) {
  auto next = std::find_if(list_.begin(), list_.end(), [&](auto& t) { return t.Position.z > trigger.Position.z; });
  list_.insert(next, trigger);
}

void TriggersAhead::Offset(engine::Vec3 offset) {
  for (DynamicTrigger& trigger : list_) {
    trigger.Position += offset;
    trigger.TargetPosition += offset;
  }
  movedBy_ = offset.z;
}

float TriggersAhead::BodyZ() const {
  return hero_.runnerController->characterController->BodyJoint->Position().z + movedBy_;
}

float TriggersAhead::Distance(DynamicTriggerTypes type) const {
  for (const DynamicTrigger& trigger : list_)
    if (trigger.Type == type) return trigger.Position.z - BodyZ();
  return std::numeric_limits<float>::max();
}

std::optional<DynamicTrigger> TriggersAhead::Next() {
  const bool passed = !list_.empty() && list_.front().Position.z < BodyZ();
  movedBy_ = 0;
  if (!passed) return {};
  const DynamicTrigger trigger = list_.front();
  list_.erase(list_.begin());
  return trigger;
}

}  // namespace game
