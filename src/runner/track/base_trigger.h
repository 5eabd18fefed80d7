#pragma once
#include "runner/track/collidable_object.h"

namespace game {

// Base of what starts something when the hero enters it: once for each time that it is placed. No power of his clears
// it away.
class BaseTrigger : public CollidableObject {
 public:
  void OnCustomTriggerEnter() override;
  ObstacleCollisionConfig CollisionConfig() const override { return ObstacleCollisionConfig::Trigger; }
  bool CanClearWithJetbikeBlast() const override { return false; }
  bool CanClearWithSaveMe() const override { return false; }
  bool CanClearWithSuperpowerHit() const override { return false; }
  bool CanClearWithSuperpowerBlast() const override { return false; }
  bool CanClearWithShield() const override { return false; }
  bool CanClearWithRaccoonSmash() const override { return false; }
  bool CanClearWithRaccoonPushback() const override { return false; }
  bool CanClearWithClearLaneBlast() const override { return false; }

 protected:
  void ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) override;
  virtual void TriggerAction() {}
  bool Triggered = false;
};

}  // namespace game
