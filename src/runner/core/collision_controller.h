#pragma once
#include "engine/component.h"

namespace game {

// What the hero bumps into.
class CollisionController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  engine::Vec3 BoxExtents{0.25f, 0.5f, 0.25f},
      BoxOffset{0, 0.5f, 0};  // half the size of the hero's box, and its middle
};

}  // namespace game
