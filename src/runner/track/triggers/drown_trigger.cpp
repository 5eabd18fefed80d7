#include "runner/track/triggers/drown_trigger.h"

#include "runner/character/character_path_kinematics.h"

namespace game {

CLASS(DrownTrigger);

void DrownTrigger::TriggerAction() {
  if (!Hero().GodMode && !Hero().IsSaveMeInProgress()) Hero().FallDown(CrashMode::FallWater);
}

}  // namespace game
