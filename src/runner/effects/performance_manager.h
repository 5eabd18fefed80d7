#pragma once
#include <string_view>
#include <vector>

#include "engine/content/resources.h"
#include "engine/objects/component.h"

namespace engine {
class ShaderVariants;
}

namespace game {

ENUM(Quality, Undefined, Low, Mid, High)  // of the picture

// Every list of shaders that the game compiles ahead, for the debug page that compiles all.
class ShaderVariantsHolder : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;
  std::vector<engine::Ref<engine::ShaderVariants>> ShaderVariants;
};

// The quality of the picture that suits the device. The first run measures it, the settings can choose another one, and
// whatever looks different by quality asks here.
class PerformanceManager : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init();                                                      // with the stored quality
  bool MustPerformQualityCheck() const { return false; }            // at the start, by a run that plays itself
  void SetDeviceQuality(Quality quality, bool smoothEdges = true);  // for now; only High has smooth edges
  void OverrideDeviceQuality(Quality quality);                      // the player's choice; stored
  void SetTestResults(int64_t frameCount, float realTime);          // of a measurement, in seconds; stored
  static Quality ChooseQuality(float fps, int processorCount);
  void WarmUpAllShaderVariants();

  bool UseLowQuality() const { return DeviceQuality == Quality::Low; }
  bool UseMidQuality() const { return DeviceQuality == Quality::Mid; }
  bool UseHighQuality() const { return DeviceQuality == Quality::High; }
  bool UseUndefinedQuality() const { return DeviceQuality == Quality::Undefined; }

  Quality DeviceQuality = Quality::Undefined;  // to read
  engine::Event<Quality> OnDeviceQualityChanged;

 private:
  void WarmupShaders();
  engine::ShaderVariants* GetShaderVariantsForCurrentQuality() const;
  void SendFpsAnalytics();

  // Authored; each may be absent.
  engine::Ref<engine::ShaderVariants> HighQualityShaderVariants, MiddleQualityShaderVariants, LowQualityShaderVariants,
      ManuallyAddedShaderVariants;
  engine::Ref<ShaderVariantsHolder> shaderVariantsHolder;
  bool FpsAnalyticsSent = false;  // since the start
};

// Shows its object from a quality upward. Unused in this edition.
class PerformanceGroupItem : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnEnable() override;
  Quality PerformanceQualityLimit = Quality::Low;
};

}  // namespace game
