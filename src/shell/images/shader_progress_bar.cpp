/*
 * Passes progress, colour and aspect to a shader through the image's material. The setters store
 * their value first and then write it through SetMaterial, which copies the prefab when the image
 * has no material yet, so the prefab keeps its own values.
 */
#include "shell/images/shader_progress_bar.h"

#include "engine/drawing/material.h"
#include "engine/interface/image.h"
#include "engine/interface/ui_rect.h"

namespace game::kit {

CLASS_NAMED(ProgressBarController, "ShaderProgressBar");

void ProgressBarController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("ProgressImage", ProgressImage)("MaterialPrefab", MaterialPrefab);
  f("ProgressColor", ProgressColor)("ProgressValue", ProgressValue);
}

void ProgressBarController::SetValue(float value) {
  ProgressValue = engine::Clamp01(value);
  SetMaterial().SetFloat("_Progress", ProgressValue);
}

void ProgressBarController::SetColor(engine::Color color) {
  ProgressColor = color;
  SetMaterial().SetColor("_Color", color);
}

engine::Material& ProgressBarController::SetMaterial() {
  if (!ProgressImage->GetMaterial()) {
    engine::Material& own = MaterialPrefab->Copy();
    // StartUp writes only the aspect, so a new copy must get the stored progress and colour here.
    own.SetFloat("_Progress", ProgressValue);
    own.SetColor("_Color", ProgressColor);
    ProgressImage->SetMaterial(own);
  }
  return *ProgressImage->GetMaterial();
}

void ProgressBarController::SetProgressParameters() {
  if (!ProgressImage) return;
  const engine::Vec2 size = ProgressImage->Area().Size();
  // A bar 200 wide and 20 high gives 10. A later change of size needs another call.
  SetMaterial().SetFloat("_Aspect", size.x / size.y);
}

}  // namespace game::kit
