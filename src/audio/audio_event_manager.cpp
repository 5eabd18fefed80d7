#include "audio/audio_event_manager.h"

#include <algorithm>

#include "audio/audio_event_data.h"
#include "engine/per_root.h"
#include "engine/scene_object.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/audio_mixer.h"
#include "engine/sound/audio_source.h"
#include "engine/world.h"

namespace game {

CLASS(AbstractAudioEventData);
CLASS(AudioEventData);
CLASS(AudioEvent);

namespace {
struct Pool : std::vector<engine::Ref<AudioEvent>> {
  size_t most = 8;
};
engine::PerRoot<Pool> audioEventPool;
}  // namespace

void AudioEventManager::Init(int poolSize) { audioEventPool->most = size_t(poolSize); }

void AudioEventDataClip::Describe(engine::Fields& f) { f("Clip", Clip)("Volume", Volume)("Pitch", Pitch); }
void AudioEventData::Describe(engine::Fields& f) { f("AudioDefinitions", AudioDefinitions); }

void AudioEvent::SetVolume(float volume) { sourceMain_->volume = clipVolume_ * std::clamp(volume, 0.0f, 1.0f); }
void AudioEvent::SetPitch(float pitch) { sourceMain_->pitch = clipPitch_ * std::clamp(pitch, 0.0f, 5.0f); }
void AudioEvent::Play() { sourceMain_->Play(); }
void AudioEvent::Stop(bool) { sourceMain_->Stop(); }
bool AudioEvent::IsPlaying() const { return sourceMain_->IsPlaying(); }

AudioEvent* AudioEventManager::CreateAudioEvent(AudioEventData* data, engine::SceneObject*, int attributes) {
  engine::Unbuilt("play modes, fades, limits and places of sounds");
  if (!data || data->AudioDefinitions.empty()) return nullptr;
  auto& pool = *audioEventPool;
  auto isFree = [](auto& event) {
    return !event || ((event->EventAttributes & int(EAudioEventAttributes::AutoDelete)) && !event->IsPlaying());
  };
  auto slot = std::find_if(pool.begin(), pool.end(), isFree);
  if (slot == pool.end()) {
    if (pool.size() >= pool.most) return nullptr;
    slot = pool.emplace(pool.end());
  }
  if (!*slot) {
    engine::SceneObject& object = engine::NewObject("AudioEvent");
    object.survivesLoads = true;
    *slot = object.Add<AudioEvent>();
    (*slot)->sourceMain_ = object.Add<engine::AudioSource>();
    (*slot)->sourceMain_->output = engine::Resources::Load<engine::AudioMixerGroup>("mixer/SFX");
  }
  AudioEvent& event = **slot;
  const AudioEventDataClip& clip = data->AudioDefinitions.front();
  event.EventAttributes = attributes;
  event.sourceMain_->SetClip(clip.Clip);
  event.clipVolume_ = clip.Volume;
  event.clipPitch_ = clip.Pitch;
  event.SetVolume(1);
  event.SetPitch(1);
  return &event;
}

}  // namespace game
