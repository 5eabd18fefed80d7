#include "engine/objects/scene_object.h"
#include "runner/effects/vertex_spring.h"

namespace game {

// The owner that a VertexSpring needs, for the gallery's modifiers.
class GallerySpring : public engine::Component {
 public:
  void StartUp() override { Get<VertexSpring>()->OnAwake(); }
  void LateTick() override { Get<VertexSpring>()->OnLateUpdate(); }
};
CLASS(GallerySpring);

}  // namespace game
