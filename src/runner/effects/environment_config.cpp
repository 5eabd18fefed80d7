/*
 * Describes the horizon's parts for loading and blends the number and colour settings of two
 * worlds.
 */
#include "runner/effects/environment_config.h"

#include "engine/drawing/material.h"
#include "engine/objects/scene_object.h"

namespace game {

void HorizonElement::Describe(engine::Fields& f) {
  f("HorizonPrefab", HorizonPrefab)("SkyMaterial", SkyMaterial)("ElementOffset", ElementOffset)("HighQuality",
                                                                                                HighQuality);
}

// Each member is read from a and b just before it is written, so the target may be one of them. t
// isn't clamped: FogDist 64 and 90 give 77 at 0.5 and 103 at 1.5.
void EnvironmentConfig::Lerp(const EnvironmentConfig& a, const EnvironmentConfig& b, float t) {
  const auto blend = [&](auto... member) { ((this->*member = engine::LerpUnclamped(a.*member, b.*member, t)), ...); };
  using Config = EnvironmentConfig;
  blend(&Config::GradientTop, &Config::GradientBottom, &Config::HazeColor, &Config::BackgroundPanSpeed);
  blend(&Config::FogDist, &Config::FogContrast, &Config::FogDistLowQuality, &Config::FogContrastLowQuality);
  blend(&Config::HomeFogDist, &Config::HomeFogContrast, &Config::HomeFogDistLowQuality);
  blend(&Config::WorldCurvatureFactorScale, &Config::WorldCurvatureFactorDistanceOffset,
        &Config::WorldCurvatureAnimationFrequency, &Config::WorldCurvatureDistance);
}

}  // namespace game
