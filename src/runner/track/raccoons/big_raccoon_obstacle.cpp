#include "runner/track/raccoons/big_raccoon_obstacle.h"

#include "runner/core/runner_controller.h"

namespace game {

CLASS(BigRaccoonObstacle);

void BigRaccoonObstacle::OnInstantiate() {
  RaccoonObstacle::OnInstantiate();
  raccoon->AnimationEvents().OnDefeatEnd.Add(this, &BigRaccoonObstacle::OnDefeatEnd);
}

void BigRaccoonObstacle::OnFinalHit(ClearType type) {
  RaccoonObstacle::OnFinalHit(type);
  if (!BouncingBack && raccoonType != RaccoonType::Special) StartBounceBack();
}

void BigRaccoonObstacle::OnDefeatEnd() { runnerController->ClearObstaclesWithRaccoon(GetClearPosition(), true); }

}  // namespace game
