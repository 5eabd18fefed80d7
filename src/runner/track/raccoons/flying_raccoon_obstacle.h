#pragma once
#include "runner/track/raccoons/raccoon_obstacle.h"

namespace game {

// It hovers over its lane: the hero must jump to strike it, and a shockwave passes below.
class FlyingRaccoonObstacle : public RaccoonObstacle {
 public:
  void Describe(engine::Fields&) override;
  bool CanClearWithShockwave() const override { return false; }

 protected:
  float GetTriggerDistance(float speed) override;
  void Trigger() override;

 private:
  float Level2TriggerDistance = 1.5f;  // seconds of the hero's running
};

}  // namespace game
