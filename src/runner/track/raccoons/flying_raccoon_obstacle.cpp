/*
 * Sets when a flying raccoon reacts to the hero and which animation it then plays, both by level.
 */
#include "runner/track/raccoons/flying_raccoon_obstacle.h"

namespace game {

CLASS(FlyingRaccoonObstacle);

void FlyingRaccoonObstacle::Describe(engine::Fields& f) {
  RaccoonObstacle::Describe(f);
  f("Level2TriggerDistance", Level2TriggerDistance);
}

float FlyingRaccoonObstacle::GetTriggerDistance(float speed) {
  // Seconds times speed: 1.5 at speed 20 triggers from 30 units away.
  return (CurrentLevel == RaccoonLevel::Level2 ? Level2TriggerDistance : 1.5f) * speed;
}

void FlyingRaccoonObstacle::Trigger() {
  if (CurrentLevel == RaccoonLevel::Level1) return RaccoonObstacle::Trigger();
  // The base Trigger is skipped here, so the flag must be set by hand.
  Triggered = true;
  raccoon->SetAnimationState(RaccoonCharacterController::AnimationState::Recover);
}

}  // namespace game
