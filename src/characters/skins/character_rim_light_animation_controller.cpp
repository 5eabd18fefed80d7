#include "characters/skins/character_rim_light_animation_controller.h"

#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"
#include "engine/objects/time.h"

namespace game {

CLASS(CharacterRimLightAnimationController);

namespace {
constexpr const char* kOffset = "_RimOffset";
constexpr const char* kColor = "_RimColor";
constexpr const char* kSmooth = "_RimSmooth";
}  // namespace

void CharacterRimLightAnimationController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("InitialRimOffset", InitialRimOffset)("InitialRimColor", InitialRimColor)("Curve", Curve)("Duration", Duration);
  f("MinimumValue", MinimumValue)("MaximumValue", MaximumValue)("MeshRenderers", MeshRenderers);
}

void CharacterRimLightAnimationController::Play() {
  EndPlaying();
  Timer = Duration;
  // All are read before one is written, for renderers may share a material.
  for (auto& renderer : MeshRenderers)
    if (engine::Material* material = renderer->SharedMaterial())
      before_.push_back({material, material->Float(kOffset), material->GetColor(kColor)});
  for (Before& before : before_) {
    before.material->SetFloat(kOffset, InitialRimOffset);
    before.material->SetColor(kColor, InitialRimColor);
  }
}

void CharacterRimLightAnimationController::OnUpdate() {
  if (!Playing()) return;
  const float smooth = std::lerp(MinimumValue, MaximumValue, Curve.Evaluate((Duration - Timer) / Duration));
  for (Before& before : before_)
    if (before.material) before.material->SetFloat(kSmooth, smooth);
  Timer -= engine::Time::Delta();
  if (!Playing()) EndPlaying();
}

void CharacterRimLightAnimationController::EndPlaying() {
  Timer = 0;
  for (Before& before : std::exchange(before_, {})) {
    if (!before.material) continue;
    before.material->SetFloat(kOffset, before.offset);
    before.material->SetColor(kColor, before.color);
  }
}

}  // namespace game
