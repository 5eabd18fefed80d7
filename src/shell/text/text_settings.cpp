#include "shell/text/text_settings.h"

#include "engine/drawing/material.h"
#include "engine/interface/effects.h"
#include "engine/interface/font.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"

namespace game {

CLASS(TextSettings);
CLASS(TextSettingController);

void TextSetting::Describe(engine::Fields& f) {
  f("SettingName", SettingName).Optional("Font", Font)("TextColor", TextColor)("UseOutline", UseOutline);
  f("OutlineColor", OutlineColor)("OutlineDistance", OutlineDistance)("UseShadow", UseShadow);
  f("ShadowColor", ShadowColor)("ShadowDistance", ShadowDistance).Optional("Material", Material);
}

void TextSettingController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("TextSettings", textSettings)("indexOfSetting", indexOfSetting);
}

void TextSettingController::StartUp() {
  textSetting = textSettings->Settings.at(size_t(indexOfSetting));
  ApplySettings();
}

void TextSettingController::SetTextSetting(const std::string& name) {
  for (const TextSetting& setting : textSettings->Settings) {
    if (setting.SettingName != name) continue;
    textSetting = setting;
    ApplySettings();
  }
}

void TextSettingController::SetComponents() {
  text_ = Get<engine::Text>();
  if (textSetting.UseOutline) outline_ = Get<engine::Outline>();
  if (!textSetting.UseShadow) return;
  for (engine::Component* component : Node().Components()) {
    auto* shadow = dynamic_cast<engine::Shadow*>(component);
    if (shadow && !dynamic_cast<engine::Outline*>(component)) {  // an outline is a kind of shadow
      shadow_ = shadow;
      return;
    }
  }
}

void TextSettingController::ApplySettings() {
  const TextSetting& s = textSetting;
  if (!text_ || (s.UseOutline && !outline_) || (s.UseShadow && !shadow_)) SetComponents();
  text_->SetFont(s.Font);
  text_->SetColor(s.TextColor);
  text_->SetMaterial(s.Material);
  auto apply = [](engine::Shadow* effect, bool use, engine::Color color, engine::Vec2 distance) {
    if (!effect) return;
    if (use) {
      effect->SetEffectColor(color);
      effect->SetDistance(distance);
    }
    effect->SetEnabled(use);
  };
  apply(outline_.Get(), s.UseOutline, s.OutlineColor, s.OutlineDistance);
  apply(shadow_.Get(), s.UseShadow, s.ShadowColor, s.ShadowDistance);
  if (text_->BestFit()) return;
  text_->SetFitSizes(std::min(20.0f, text_->FontSize()), text_->FontSize());
  text_->SetBestFit(true);
}

}  // namespace game
