#include "home/gallery_builder/builder_performance_settings.h"

#include "foundation/logging/assert.h"
#include "runner/effects/performance_manager.h"

namespace game {

void BuilderPerformanceSettings::SetDeviceQualityLevel(Quality quality) {
  if (quality < Quality::Low || quality > Quality::High)
    throw ArgumentError(engine::Format("Unhandled quality level: {0}", engine::NameOf(quality)));
  ShowIdleEffects = ShowRaccoonsInHomeScene = TransparentMaterialForClouds = quality >= Quality::Mid;
  EnableSpecificMaterials = LockedWorldCloudsAnimated = quality >= Quality::Mid;
  FullDetailedRaccoons = FullDetailedBuilderMaterial = quality == Quality::High;
  KeepWorldsAssetsInMemory = false;
}

std::string BuilderPerformanceSettings::ToString() const {
  return engine::Format(
      "ShowIdleEffects={0} FullDetailedRaccoons={1} ShowRaccoonsInHomeScene={2} FullDetailedBuilderMaterial={3} "
      "EnableSpecificMaterials={4} LockedWorldCloudsAnimated={5} KeepWorldsAssetsInMemory={6}",
      ShowIdleEffects, FullDetailedRaccoons, ShowRaccoonsInHomeScene, FullDetailedBuilderMaterial,
      EnableSpecificMaterials, LockedWorldCloudsAnimated, KeepWorldsAssetsInMemory);
}

}  // namespace game
