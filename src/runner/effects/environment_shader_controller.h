#pragma once
#include "engine/objects/world.h"
#include "runner/effects/environment_config.h"

namespace engine {
class Material;
}

namespace game {

class BuilderShaderController;

// Owns the values that all shaders of the world share: its light, its fog, and how the track bends.
class EnvironmentShaderController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init();

  void StartRun(const EnvironmentConfig& config, engine::Vec3 startPosition);
  void UpdateEnvironment(engine::Vec3 heroPosition, bool applyCurvature);
  void EndRun();
  void OffsetTo000(engine::Vec3 offset);

  void ApplyEnvironmentConfig(const EnvironmentConfig& config, bool applyCurvature);
  void ApplyDefaultEnvironmentConfig(bool applyCurvature);
  void ApplyShaderSettings() const;
  void SetCustomShadowColor(engine::Vec4 color) const;
  void SetCustomHeroShadowParams(engine::Vec4 parameters) const;

  void SetWorldCurvatureEnabled(bool enabled, bool applyNow);
  void ApplyWorldCurvatureForBuilder(float distance, engine::Vec4 factor, float xStrength, float zStrength);
  void StartLerpingSpecialHorizonConfig(bool intro, float seconds);  // towards it, or back

  void InitRaccoonPropsMaterialsForBuilder(engine::Material* material);

  EnvironmentConfig environmentConfig;         // in use
  EnvironmentConfig DefaultEnvironmentConfig;  // as authored, for menus
  engine::Ref<engine::Material> BuilderRaccoonPropsMaterial;
  engine::Ref<game::BuilderShaderController> BuilderShaderController;

 private:
  void ApplyWorldCurvatureSettings();
  void BlendSpecialHorizon();
  void PushFog() const;
  void SetBackground(engine::Color color) const;

  EnvironmentConfig NewEnvironmentConfig;  // the last one applied
  engine::Ref<engine::SceneObject> DirectionalLightTransform;
  std::optional<engine::Vec3> PreviousPlayerPosition;
  float CurrentCurveTime = 0;  // the distance run
  bool IsRunning = false, IsCurvatureEnabled = true;
  bool SpecialHorizonIntro = false;
  float SpecialHorizonLerpTimer = -1;  // -1: no change is under way
  float SpecialHorizonLerpTime = 0;
};

}  // namespace game
