/*
 * Lists the size and the middle of the hero's box as named fields.
 */
#include "runner/core/collision_controller.h"

namespace game {

CLASS(CollisionController);

void CollisionController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("BoxExtents", BoxExtents)("BoxOffset", BoxOffset);
}

}  // namespace game
