#include "runner/effects/mesh_instancing.h"

#include "engine/drawing/renderer.h"
#include "runner/effects/performance_manager.h"
#include "shell/main.h"

namespace game {

CLASS(MeshInstancingRenderer);

void MeshInstancingRenderer::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Renderer", Renderer)("DisableOnLowPerformance", DisableOnLowPerformance);
}

void MeshInstancingRenderer::OnEnable() {
  Renderer->SetEnabled(!DisableOnLowPerformance || !Main::Instance().performanceManager->UseLowQuality());
}

}  // namespace game
