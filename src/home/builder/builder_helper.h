#pragma once
#include <string>

#include "engine/geometry/math.h"

namespace engine {
class Material;
}

namespace game {

// Unused in this edition.
struct BuilderConstants {
  static std::string MeshesCacheFolder();
  // The clip of a character's upgrade animation at which the multiplier's effect sets off.
  static constexpr int AnimClipScaleXIndexMultiplierVfxStart = 2;
};

// Switches and values of the shaders by which a material looks right in the builder rather than on the track.
struct BuilderHelper {
  static void SetBuilderEnabledKeyword(engine::Material& material, bool enabled);
  static void SetIgnoreFogKeyword(engine::Material& material, bool enabled);
  static void ToggleBuilderRunnerCurved(engine::Material& material, bool builder);  // how the ground bends
  static void SetTriPlanarKeyword(engine::Material& material, bool enabled);
  static void SetBuilderCurvedTriplanarMaterialKeywordsEnabled(engine::Material& material, bool enabled);

  static void GetMaterialDirtValues(const engine::Material& material, engine::Color& dirtColor, float& dirtContrast);
  static void TrySetDirtValuesToMaterial(engine::Material& material, float dirtAlpha, float dirtContrast);
  static void SetShineValuesToMaterial(engine::Material& material, engine::Color color);
  static void SetReflectionValuesToMaterial(engine::Material& material, engine::Color color, engine::Vec4 tilingOffset);

  static void TryDeleteCachedBuilderMeshes();
};

}  // namespace game
