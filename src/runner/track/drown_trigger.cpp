/*
 * Makes the hero fall into the water at his first entry, unless GodMode is set.
 */
#include "runner/track/drown_trigger.h"

#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"

namespace game {

CLASS(DrownTrigger);

void DrownTrigger::OnCustomTriggerEnter() {
  // An entry under GodMode uses up the flag too.
  if (std::exchange(IsTriggerEntered, true)) return;
  CharacterPathKinematics& hero = *runnerController->characterPathKinematics;
  if (!hero.GodMode) hero.FallDown(CrashMode::FallWater);
}

}  // namespace game
