#pragma once
#include "runner/track/obstacles/collidable_object.h"

namespace game {

// Carries a field of view of its own for a stretch of track. Unused in this edition.
class RunConfigurationTrigger : public CollidableObject {
 public:
  ObstacleCollisionConfig CollisionConfig() const override { return ObstacleCollisionConfig::Trigger; }
  const engine::ClassInfo& CorrespondingType() const override;

  RunConfigurationType ConfigurationType = RunConfigurationType::OverrideFov;
  float CustomFov = 0, CustomZ = 0;

 protected:
  void ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) override;
};

}  // namespace game
