#pragma once
#include "audio/audio_event_object.h"
#include "runner/track/obstacles/collidable_object.h"

namespace game {

// The space around an object in which its sound rings on.
struct ReverbZone {
  float MaxDistance = 0;  // 0: there is none
  DESCRIBE(MaxDistance)
};

// What plays a sound when the hero enters it: base of pickups, raccoons and gadgets.
class AudioTrigger : public CollidableObject {
 public:
  void Describe(engine::Fields&) override;
  ObstacleCollisionConfig CollisionConfig() const override { return ObstacleCollisionConfig::Trigger; }
  void OnCustomTriggerEnter() override;
  engine::Vec3 DeSpawnPosition() const override;

 protected:
  void PlayTriggerSound() { AudioEventOnTrigger.PlayOnPosition(Node()); }
  AudioEventObject AudioEventOnTrigger;
  ReverbZone reverbZone;  // the object stays until the hero has left it
};

}  // namespace game
