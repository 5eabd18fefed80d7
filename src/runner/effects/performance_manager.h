#pragma once
#include "engine/world.h"

namespace game {

ENUM(Quality, Undefined, Low, Mid, High)  // of the picture

// The quality of the picture that suits the device.
class PerformanceManager : public engine::Component {
 public:
  bool MustPerformQualityCheck() const { return false; }  // at the start, by a run that plays itself
  void Init() { engine::Unbuilt("the picture's quality"); }
  void SetDeviceQuality(Quality quality) { DeviceQuality = quality; }
  bool UseLowQuality() const { return DeviceQuality == Quality::Low; }

  Quality DeviceQuality = Quality::Undefined;
};

}  // namespace game
