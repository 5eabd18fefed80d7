#pragma once
#include "runner/track/obstacles/collidable_object.h"

namespace game {

// Base of what starts something when the hero enters it: once for each time that it is placed. No power of his clears
// it away.
class BaseTrigger : public CollidableObject {
 public:
  void OnCustomTriggerEnter() override;
  ObstacleCollisionConfig CollisionConfig() const override { return ObstacleCollisionConfig::Trigger; }

 protected:
  bool IsBreakable() const override { return false; }
  void ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) override;
  virtual void TriggerAction() {}
  bool Triggered = false;
};

}  // namespace game
