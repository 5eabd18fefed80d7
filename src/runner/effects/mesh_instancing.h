#pragma once
#include "engine/objects/component.h"

namespace engine {
class Renderer;
}

namespace game {

// Small things that stand on the track in great numbers. Drawing them together is the engine's work, which joins equal
// meshes of one material; this leaves out what a simple picture can do without.
class MeshInstancingRenderer : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnEnable() override;  // a later change of quality counts from the next time on

 private:
  engine::Ref<engine::Renderer> Renderer;
  bool DisableOnLowPerformance = false;
};

}  // namespace game
