#include "runner/track/triggers/audio_trigger.h"

#include "engine/objects/scene_object.h"

namespace game {

CLASS(AudioTrigger);

void AudioTrigger::Describe(engine::Fields& f) {
  CollidableObject::Describe(f);
  f("AudioEventOnTrigger", AudioEventOnTrigger);
}

void AudioTrigger::OnCustomTriggerEnter() {
  IsTriggerEntered = true;
  PlayTriggerSound();
}

engine::Vec3 AudioTrigger::DeSpawnPosition() const { return Node().Position(); }

}  // namespace game
