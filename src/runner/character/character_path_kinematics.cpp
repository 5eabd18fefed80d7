#include "runner/character/character_path_kinematics.h"

#include <algorithm>

namespace game {

CLASS(CharacterPathKinematics);

void CharacterPathKinematics::OffsetTo000(engine::Vec3 offset) {
  WorldSpacePosition += offset;
  CurrentLanePosition += offset;
  for (DynamicTrigger& trigger : DynamicTriggers) {
    trigger.Position += offset;
    trigger.TargetPosition += offset;
  }
}

void CharacterPathKinematics::EnqueueDynamicTrigger(const DynamicTrigger& trigger) {
  auto next = std::find_if(DynamicTriggers.begin(), DynamicTriggers.end(),
                           [&](auto& queued) { return queued.Position.z > trigger.Position.z; });
  DynamicTriggers.insert(next, trigger);
}

}  // namespace game
