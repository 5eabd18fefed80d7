/*
 * Overrides two light colours of a group of renderers and later puts back those read from their
 * materials. The override goes into each renderer's value block, so the materials keep their
 * colours and can be read again at the next override.
 */
#include "runner/character/add_ons/material_values.h"

#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"

namespace game {

namespace {

const engine::ShaderName kLightColor("_LightColor"), kWrapColor("_WrapColor");

void Tint(engine::Renderer& renderer, engine::ValueBlock values, engine::Color light, engine::Color wrap) {
  values.SetColor(kLightColor, light);
  values.SetColor(kWrapColor, wrap);
  renderer.SetValues(values);
}

}  // namespace

void RendererMaterialTable::Add(engine::Renderer* renderer) {
  auto isIt = [&](const MaterialValues& pair) { return pair.renderer.Get() == renderer; };
  // Testing first keeps OwnMaterial from being called again for a renderer that is already listed.
  if (renderer && std::ranges::none_of(pairs_, isIt)) pairs_.push_back({renderer, renderer->OwnMaterial()});
}

void RendererMaterialTable::SetColorValues(engine::Color light, engine::Color wrap) {
  if (std::exchange(overridden_, true)) return;
  for (MaterialValues& pair : pairs_) {
    pair.LightColor = pair.Material->GetColor(kLightColor);
    pair.WrapColor = pair.Material->GetColor(kWrapColor);
    Tint(*pair.renderer, pair.renderer->Values(), light, wrap);
  }
}

void RendererMaterialTable::ResetColorValues() {
  // Without an override in force there are no saved colours to restore.
  if (!std::exchange(overridden_, false)) return;
  for (const MaterialValues& pair : pairs_) Tint(*pair.renderer, {}, pair.LightColor, pair.WrapColor);
}

}  // namespace game
