#include "runner/effects/builder_shader_controller.h"

#include "engine/drawing/shader_values.h"

namespace game {

CLASS(BuilderShaderController);

void BuilderShaderController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("FogInBuilderSettings", FogInBuilderSettings)("FogInHubSettings", FogInHubSettings);
}

void BuilderShaderController::Init() { UpdateFogBlend(1); }
void BuilderShaderController::ShowFogAppearanceForHub() { UpdateFogBlend(0); }

void BuilderShaderController::UpdateFogBlend(float progress) {
  CurrentFogSettings.Lerp(FogInHubSettings, FogInBuilderSettings, progress);
  Push();
}

void BuilderShaderController::UpdateVorodCharacter() {
  CurrentFogSettings.HeroShadowParams.x = 1;
  Push();
}

void BuilderShaderController::Push() const {
  static const engine::ShaderName color = "_GlobalBuilderFogColor", parameters = "_GlobalBuilderFogParameters",
                                  heroShadow = "_GlobalHeroShadowParams";
  const BuilderFogSettings& fog = CurrentFogSettings;
  engine::ShaderGlobals::SetColor(color, fog.BuilderHazeColor);
  engine::ShaderGlobals::SetVector(
      parameters, {fog.BuilderGradientBottom, fog.BuilderGradientTop, fog.BuilderFogDist, fog.BuilderFogContrast});
  engine::ShaderGlobals::SetVector(heroShadow, fog.HeroShadowParams);
}

}  // namespace game
