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
  event_->OnEventDestroy.Add(this, &AudioEventBehaviour::EventDestroyed);
  event_->SetVolume(Volume);
  event_->SetPitch(Pitch);
  event_->Play();
}

void AudioEventBehaviour::OnDisable() {
  if (!event_) return;
  AudioEvent& event = *event_;
  EventDestroyed(&event);
  event.Stop(false);
}

void AudioEventBehaviour::EventDestroyed(AudioEvent* event) {
  event->OnEventDestroy.Remove(this, &AudioEventBehaviour::EventDestroyed);
  event_ = nullptr;
}

void AudioEventPlayController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("OpenAudioEventData", OpenAudioEventData);
}

void AudioEventPlayController::PlayAudio() { AudioEventManager::PlayOneShot(OpenAudioEventData.Get(), nullptr); }

}  // namespace game
