#pragma once
#include "engine/objects/world.h"
#include "runner/effects/builder_fog_settings.h"

namespace game {

// The fog of the hub and of the builder, and between them.
class BuilderShaderController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init();
  void ShowFogAppearanceForHub();
  void UpdateFogBlend(float progress);  // 0 in the hub, 1 in the builder
  void UpdateVorodCharacter();          // the ninja screen's hero

 private:
  void Push() const;
  BuilderFogSettings FogInBuilderSettings, FogInHubSettings, CurrentFogSettings;
};

}  // namespace game
