/*
 * Registers the component and describes its two sprint distances after the base's own fields.
 */
#include "runner/track/fever_controller.h"

namespace game {

CLASS(FeverController);

void FeverController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("MinTriggerSprintDistance", MinTriggerSprintDistance)("MaxTriggerSprintDistance", MaxTriggerSprintDistance);
}

}  // namespace game
