#pragma once
#include <string>

#include "engine/content/describe.h"

namespace game {

enum class Quality : int;

// What the attraction builder leaves out on slower devices.
struct BuilderPerformanceSettings {
  bool ShowIdleEffects = false;
  bool FullDetailedRaccoons = false;
  bool ShowRaccoonsInHomeScene = false;
  bool FullDetailedBuilderMaterial = false;
  bool TransparentMaterialForClouds = false;
  bool EnableSpecificMaterials = false;
  bool LockedWorldCloudsAnimated = false;
  bool KeepWorldsAssetsInMemory = false;
  DESCRIBE(ShowIdleEffects, FullDetailedRaccoons, ShowRaccoonsInHomeScene, FullDetailedBuilderMaterial,
           TransparentMaterialForClouds, EnableSpecificMaterials, LockedWorldCloudsAnimated, KeepWorldsAssetsInMemory)

  void SetDeviceQualityLevel(Quality quality);  // throws for Undefined
  std::string ToString() const;
};

}  // namespace game
