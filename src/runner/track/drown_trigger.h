#pragma once
#include "runner/track/collidable_object.h"

namespace game {

// Water across the road of a side world: the hero who comes into it drowns.
class DrownTrigger : public CollidableObject {
 public:
  ObstacleCollisionConfig CollisionConfig() const override { return ObstacleCollisionConfig::Trigger; }
  void OnCustomTriggerEnter() override;
};

}  // namespace game
