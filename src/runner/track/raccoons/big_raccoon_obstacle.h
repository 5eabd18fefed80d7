#pragma once
#include "runner/track/raccoons/raccoon_obstacle.h"

namespace game {

// Beaten, it bowls far down the lane, and where it comes down everything around it breaks.
class BigRaccoonObstacle : public RaccoonObstacle {
 public:
  void OnInstantiate() override;

 protected:
  void OnFinalHit(ClearType type) override;
  void Defeat(bool) override { raccoon->PlayDefeatNoRandom(); }
};

}  // namespace game
