#pragma once
#include "engine/geometry/curve.h"
#include "engine/objects/component.h"

namespace engine {
class Material;
class Renderer;
}  // namespace engine

namespace game {

// Lets the light at the edges of some renderers swell for a while. It changes their shared materials, so all who use
// these shine along. Its owner calls OnUpdate; no screen of this edition has one. Unused in this edition.
class CharacterRimLightAnimationController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  bool Playing() const { return Timer > 0; }
  void Play();
  void OnUpdate();
  void EndPlaying();  // gives offset and colour back; the smoothness stays

  std::vector<engine::Ref<engine::Renderer>> MeshRenderers;

 private:
  struct Before {
    engine::Ref<engine::Material> material;
    float offset;
    engine::Color color;
  };

  float InitialRimOffset = 0.5f;
  engine::Color InitialRimColor = engine::kWhite;
  engine::Curve Curve = engine::Curve::Linear(0, 0, 1, 1);
  float Duration = 2;                         // seconds
  float MinimumValue = -2, MaximumValue = 1;  // of the smoothness
  float Timer = 0;                            // seconds left
  std::vector<Before> before_;
};

}  // namespace game
