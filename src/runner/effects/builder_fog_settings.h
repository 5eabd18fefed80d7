#pragma once
#include "engine/content/describe.h"
#include "engine/geometry/math.h"

namespace game {

// The fog around the attractions.
struct BuilderFogSettings {
  float BuilderGradientTop = 1.45f, BuilderGradientBottom = -0.13f;
  float BuilderFogDist = 64, BuilderFogContrast = 77;
  engine::Color BuilderHazeColor{0, 0, 0, 0};
  engine::Vec4 HeroShadowParams{0, 0, -0.43f, -0.5f};
  DESCRIBE(BuilderGradientTop, BuilderGradientBottom, BuilderFogDist, BuilderFogContrast, BuilderHazeColor,
           HeroShadowParams)

  void SetValues(const BuilderFogSettings& source) { *this = source; }
  void Lerp(const BuilderFogSettings& from, const BuilderFogSettings& to, float progress) {
    BuilderGradientTop = engine::Lerp(from.BuilderGradientTop, to.BuilderGradientTop, progress);
    BuilderGradientBottom = engine::Lerp(from.BuilderGradientBottom, to.BuilderGradientBottom, progress);
    BuilderFogDist = engine::Lerp(from.BuilderFogDist, to.BuilderFogDist, progress);
    BuilderFogContrast = engine::Lerp(from.BuilderFogContrast, to.BuilderFogContrast, progress);
    BuilderHazeColor = engine::Lerp(from.BuilderHazeColor, to.BuilderHazeColor, progress);
    HeroShadowParams = engine::Lerp(from.HeroShadowParams, to.HeroShadowParams, progress);
  }
};

}  // namespace game
