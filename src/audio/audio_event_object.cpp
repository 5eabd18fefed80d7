#include "audio/audio_event_object.h"

#include "audio/audio_event_manager.h"

namespace game {

void AudioEventObject::Play() const {
  AudioEventData* data = audioEventData ? audioEventData->GetAudioEventData() : nullptr;
  AudioEvent* event =
      data ? AudioEventManager::CreateAudioEvent(data, nullptr, int(EAudioEventAttributes::AutoDelete)) : nullptr;
  if (!event) return;
  event->SetVolume(Volume);
  event->SetPitch(Pitch);
  event->Play();
}

}  // namespace game
