/*
 * Ties a pooled sound to the active time of an object: enabling asks the manager for an event and
 * plays it, disabling fades it out and lets go.
 */
#include "audio/audio_event_behaviour.h"

#include "audio/audio_event_data.h"
#include "audio/audio_event_manager.h"

namespace game {

CLASS(AudioEventBehaviour);
CLASS(AudioEventPlayController).Call("PlayAudio", &AudioEventPlayController::PlayAudio);

void AudioEventBehaviour::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("AudioEventData", audioEventData)("Volume", Volume)("Pitch", Pitch);
}

void AudioEventBehaviour::OnEnable() {
  event_ = AudioEventManager::CreateAudioEvent(audioEventData.Get(), nullptr, int(EAudioEventAttributes::AutoDelete));
  if (!event_) return;
  const engine::Delegate<void(AudioEvent*)> listener(this, &AudioEventBehaviour::EventDestroyed);
  // An event from the pool may be one this component had before, still with its listener on it.
  if (!event_->OnEventDestroy.Has(listener)) event_->OnEventDestroy.Add(listener);
  event_->SetVolume(Volume);
  event_->SetPitch(Pitch);
  event_->Play();
}

void AudioEventBehaviour::OnDisable() {
  if (!event_) return;
  event_->Stop(false);
  event_ = nullptr;
}

// It goes on listening: leaving a list that is being called takes memory, and bursts do this in the middle of a run.
void AudioEventBehaviour::EventDestroyed(AudioEvent* event) {
  // The event may since serve someone else, so only the one now held is dropped.
  if (event_ == event) event_ = nullptr;
}

void AudioEventPlayController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("OpenAudioEventData", OpenAudioEventData);
}

void AudioEventPlayController::PlayAudio() { AudioEventManager::PlayOneShot(OpenAudioEventData.Get(), nullptr); }

}  // namespace game
