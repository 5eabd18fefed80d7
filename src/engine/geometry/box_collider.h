#pragma once
#include "engine/geometry/physics.h"
#include "engine/objects/component.h"

namespace engine {

// A box on an object, in its space. It takes part in nothing by itself: who tests it names it.
class BoxCollider : public Component {
 public:
  void Describe(Fields&) override;
  Box WorldBox() const;
  Bounds WorldBounds() const { return WorldBox().WorldBounds(); }

  Vec3 Center{0}, Size{1};
  bool IsTrigger = false;
};

}  // namespace engine
