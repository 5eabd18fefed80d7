#include "runner/track/triggers/audio_trigger.h"

#include "engine/objects/scene_object.h"

namespace game {

CLASS(AudioTrigger);

void AudioTrigger::Describe(engine::Fields& f) {
  CollidableObject::Describe(f);
  f("AudioEventOnTrigger", AudioEventOnTrigger)("ReverbZone", reverbZone);
}

void AudioTrigger::OnCustomTriggerEnter() {
  IsTriggerEntered = true;
  PlayTriggerSound();
}

engine::Vec3 AudioTrigger::DeSpawnPosition() const {
  return Node().Position() + engine::Vec3(0, 0, reverbZone.MaxDistance);
}

}  // namespace game
