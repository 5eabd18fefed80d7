/*
 * Turns a record held by a component into a playing sound: each public play call ends in
 * InternalPlay with its own volume and pitch, which takes an event from the pool, sets it up and
 * then starts it.
 */
#include "audio/audio_event_object.h"

#include "audio/audio_event_manager.h"
#include "engine/objects/scene_object.h"

namespace game {

void AudioEventObject::Describe(engine::Fields& f) {
  f("AudioEventData", audioEventData)("Volume", Volume)("Pitch", Pitch)("Delay", Delay);
  f.Optional("AttachTransform", AttachTransform)("UserDefinedPlayIndex", UserDefinedPlayIndex);
}

void AudioEventObject::InternalPlay(float volume, float pitch, std::shared_ptr<AudioEventInfo> info,
                                    const engine::SceneObject* place) const {
  constexpr float kNothing = 0.0001f;
  // A silent sound leaves before CreateAudioEvent, so it can't push a weaker one out of the pool.
  if (pitch <= kNothing || volume <= kNothing || !audioEventData) return;
  AudioEvent* event = AudioEventManager::CreateAudioEvent(audioEventData->GetAudioEventData(), AttachTransform.Get(),
                                                          int(EAudioEventAttributes::AutoDelete));
  if (!event) return;
  event->SetVolume(volume);
  event->SetPitch(pitch);
  if (place) event->Node().SetPosition(place->Position());
  event->PlayFullArg(true, UserDefinedPlayIndex, std::move(info), double(Delay), true, false);
}

}  // namespace game
