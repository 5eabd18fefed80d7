#include "system/debug/shader_debug_tools.h"

#include "engine/drawing/material.h"

namespace game {

CLASS(HologramMaterialsController).Call("UpdateMaterials", &HologramMaterialsController::UpdateMaterials);
CLASS(GlobalCurvatureZeroSetter);

void HologramMaterialsController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Materials", Materials)("Floats", Floats)("Colors", Colors)("_OffsetSpeed", _OffsetSpeed);
}

void HologramMaterialsController::UpdateMaterials() {
  for (auto& material : Materials) {
    if (!material) continue;
    for (const auto& [name, value] : Floats) material->SetFloat(name, value);
    for (const auto& [name, color] : Colors) material->SetColor(name, color);
    material->SetVector("_OffsetSpeed", _OffsetSpeed);
  }
}

void GlobalCurvatureZeroSetter::LateTick() {
  static const engine::ShaderName distance = "_OneOverWorldCurvatureDistance", factor = "_WorldCurvatureFactor";
  engine::ShaderGlobals::SetFloat(distance, 0);
  engine::ShaderGlobals::SetFloat(factor, 0);
}

}  // namespace game
