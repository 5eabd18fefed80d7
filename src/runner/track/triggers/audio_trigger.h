#pragma once
#include "audio/audio_event_object.h"
#include "runner/track/obstacles/collidable_object.h"

namespace game {

// What plays a sound when the hero enters it: base of pickups, raccoons and gadgets.
class AudioTrigger : public CollidableObject {
 public:
  void Describe(engine::Fields&) override;
  ObstacleCollisionConfig CollisionConfig() const override { return ObstacleCollisionConfig::Trigger; }
  void OnCustomTriggerEnter() override;
  engine::Vec3 DeSpawnPosition() const override;

 protected:
  void PlayTriggerSound() { AudioEventOnTrigger.Play(); }
  AudioEventObject AudioEventOnTrigger;
};

}  // namespace game
