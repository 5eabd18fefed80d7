#pragma once
#include "engine/geometry/math.h"
#include "engine/objects/component.h"

namespace engine {
class Material;
class Renderer;
}  // namespace engine

namespace game {

// A globe that is bright and turns while there is an event. This edition's hub has none. Unused in this edition.
class SpecialEventGlobeController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void ToggleGlobe(bool enabled);
  void OnUpdate();

 private:
  engine::Ref<engine::Material> GlobeActive, GlobeInactive, ContinentsActive, ContinentsInactive;
  engine::Ref<engine::Renderer> GlobeRenderer, ContinentsRenderer;
  engine::Ref<engine::SceneObject> GlobeToRotate, GlobeSparkle;
  engine::Vec3 RotateVector{0};       // degrees in each step
  engine::Vec3 RotateVectorStart{0};  // at rest
  bool GlobeEnabled = false;
};

}  // namespace game
