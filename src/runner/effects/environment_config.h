#pragma once
// The light, fog, bend and horizon of a world, as its author writes them.
#include <optional>
#include <string>
#include <vector>

#include "engine/content/describe.h"

namespace engine {
class Material;
class SceneObject;
}  // namespace engine

namespace game {

// How one kind of thing is lit: the colours of its sunny and its shaded side, with their strengths.
struct LightElement {
  engine::Color Light{1, 1, 0.8901961f, 0}, Dark{0.5336471f, 0.5522715f, 0.7411765f, 1};
  float FrontLightMult = 1.3f, BackLightMult = 1.5f;
  DESCRIBE(Light, Dark, FrontLightMult, BackLightMult)
};

struct HorizonElement {
  engine::Ref<engine::SceneObject> HorizonPrefab;
  engine::Ref<engine::Material> SkyMaterial;  // the one that fades with a special horizon, if any
  float ElementOffset = 0;                    // its height
  bool HighQuality = false;                   // left out at low quality
  void Describe(engine::Fields&);
};

struct EnvironmentConfig {
  engine::Vec3 LightPosition{18.39f, 11.04f, 11.13f}, LightRotation{0, -86.28937f, 0};  // degrees
  engine::Vec4 ShadowParams{0}, HeroShadowParams{0, 0, 0, -0.71f}, ShadowFade{0}, HomeShadowParams{0, 0, -0.72f, 0.04f};
  engine::Color ShadowColor{0, 0, 0, 0}, HomeShadowColor{0, 0, 0, 0};

  // Between these heights things go from their dark feet to full light; at this distance half of the fog is there, over
  // that length it comes.
  float GradientTop = 1.45f, GradientBottom = -0.13f;
  float FogDist = 64, FogContrast = 77, FogDistLowQuality = 64, FogContrastLowQuality = 77;
  float HomeFogDist = 90, HomeFogContrast = 15, HomeFogDistLowQuality = 40;
  engine::Color HazeColor{0, 0, 0, 0};
  LightElement EnvironmentValues, ObstaleValues, PavementValues, RaccoonValues;
  engine::Color SkyBoxColor{0.3921569f, 0.9764706f, 1, 1};

  engine::Vec4 WorldCurvatureFactorScale{0}, WorldCurvatureFactorDistanceOffset{0}, WorldCurvatureAnimationFrequency{0};
  float WorldCurvatureDistance = 100;

  float BackgroundPanSpeed = 0.0005f;  // of the horizon, for each unit run
  bool TilableBackground = true;
  std::optional<engine::Bounds> WidestHorizonElementBounds = std::nullopt;
  std::vector<HorizonElement> HorizonElements;
  std::vector<HorizonElement> SpecialHorizonElements;  // seen from rooftops
  std::string HorizonId;                               // of the built one; the run gives it
  bool IsSpecialHorizonInclusive = false;              // both are seen then
  float StartFadingSpecialHorizonDistance = 2, SpecialHorizonFadeTime = 1;
  float SpecialHorizonGradientTop = 1.45f, SpecialHorizonGradientBottom = -0.13f;
  float SpecialHorizonFogDist = 64, SpecialHorizonFogContrast = 77;
  float SpecialHorizonFogDistLowQuality = 64, SpecialHorizonFogContrastLowQuality = 77;
  engine::Color SpecialHorizonHazeColor{0, 0, 0, 0};

  // Takes fog, shading heights and bend from between the two; the rest stays as it is.
  void Lerp(const EnvironmentConfig& a, const EnvironmentConfig& b, float t);

  DESCRIBE(LightPosition, LightRotation, ShadowParams, HeroShadowParams, ShadowFade, HomeShadowParams, ShadowColor,
           HomeShadowColor, GradientTop, GradientBottom, FogDist, FogContrast, FogDistLowQuality, FogContrastLowQuality,
           HomeFogDist, HomeFogContrast, HomeFogDistLowQuality, HazeColor, EnvironmentValues, ObstaleValues,
           PavementValues, RaccoonValues, SkyBoxColor, WorldCurvatureFactorScale, WorldCurvatureFactorDistanceOffset,
           WorldCurvatureAnimationFrequency, WorldCurvatureDistance, BackgroundPanSpeed, TilableBackground,
           WidestHorizonElementBounds, HorizonElements, SpecialHorizonElements, IsSpecialHorizonInclusive,
           StartFadingSpecialHorizonDistance, SpecialHorizonFadeTime, SpecialHorizonGradientTop,
           SpecialHorizonGradientBottom, SpecialHorizonFogDist, SpecialHorizonFogContrast,
           SpecialHorizonFogDistLowQuality, SpecialHorizonFogContrastLowQuality, SpecialHorizonHazeColor)
};

}  // namespace game
