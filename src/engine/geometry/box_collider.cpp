#include "engine/geometry/box_collider.h"

#include "engine/objects/scene_object.h"

namespace engine {

CLASS(BoxCollider);

void BoxCollider::Describe(Fields& f) {
  Component::Describe(f);
  f("Center", Center)("Size", Size)("IsTrigger", IsTrigger);
}

Box BoxCollider::WorldBox() const {
  return {Node().PointToWorld(Center), Node().WorldScale() * Size * 0.5f, Node().Rotation()};
}

}  // namespace engine
