#pragma once
// Sounds that scenes and screens carry.
#include "engine/objects/component.h"

namespace game {

class AudioEvent;
class AudioEventData;

// Plays while its object is active, and fades out with it.
class AudioEventBehaviour : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnEnable() override;
  void OnDisable() override;

  engine::Ref<AudioEventData> audioEventData;
  float Volume = 1, Pitch = 1;

 private:
  void EventDestroyed(AudioEvent* event);
  engine::Ref<AudioEvent> event_;
};

// Plays when its screen's buttons or clips call it. Unused in this edition.
class AudioEventPlayController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void PlayAudio();

 private:
  engine::Ref<AudioEventData> OpenAudioEventData;
};

}  // namespace game
