#pragma once
#include "runner/track/triggers/base_trigger.h"

namespace game {

class RopeSlideTriggerData : public PlaceableProxyData {
 public:
  void Describe(engine::Fields&) override;
  float SpeedIncrease = 0, SpeedIncreaseDelay = 0, SlidingFOV = 0;
  bool EnableSliding = true;  // else the rope ends here
};

// One stands at the start of a rope that the hero slides down, another one at its end.
class RopeSlideTrigger : public BaseTrigger {
 public:
  const engine::ClassInfo& CorrespondingType() const override { return engine::ClassOf<RopeSlideTriggerData>(); }

 protected:
  void ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) override;
  void TriggerAction() override;

 private:
  float SpeedIncrease = 0, SpeedIncreaseDelay = 0, SlidingFOV = 0;
  bool EnableSliding = true;
};

}  // namespace game
