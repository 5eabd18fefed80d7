/*
 * Starts the bounce of a big raccoon on its final blow and arranges the smash at the end of its
 * defeat.
 */
#include "runner/track/raccoons/big_raccoon_obstacle.h"

namespace game {

CLASS(BigRaccoonObstacle);

void BigRaccoonObstacle::OnInstantiate() {
  RaccoonObstacle::OnInstantiate();
  SmashWhenDefeatEnds();
}

void BigRaccoonObstacle::OnFinalHit(ClearType type) {
  RaccoonObstacle::OnFinalHit(type);
  if (!BouncingBack && raccoonType != RaccoonType::Special) StartBounceBack();
}

}  // namespace game
