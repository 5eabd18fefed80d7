#pragma once
// The pool of playing sounds. When all are taken, a stronger sound takes the place of a weaker one; records say how
// many of them may play at once. What it refuses isn't heard, and callers take that as it comes.
#include <vector>

#include "audio/audio_event.h"

namespace engine {
class AudioMixerGroup;
}

namespace game {

struct AudioEventManager {
  static void Init(int poolSize);  // how many sounds play at once
  static void Cleanup();
  static void OnUpdate();  // once a frame

  static bool CanPlay(AudioEventData* data);  // may end a weaker sound to make room
  // Under `parent` when there is one, and gone with it. Null when it can't play.
  static AudioEvent* CreateAudioEvent(AudioEventData* data, engine::SceneObject* parent, int attributes);
  static AudioEvent* CreateAudioEventInstance();  // one that the pool never takes back
  static void DeleteAudioEvent(AudioEvent* event);
  static void PlayOneShot(AudioEventData* data, engine::SceneObject* parent) { PlayOneShot(data, 0, parent); }
  static void PlayOneShot(AudioEventData* data, double start, engine::SceneObject* parent);  // on the sound clock
  static void OnLevelLoaded();  // ends what shall not outlast its scene
  static bool IsAnyAudioPlaying();
  static bool DebugInfo();  // a switch for debug pages
  static void SetDebugInfo(bool on);

  // Makes the clips of these records ahead of their first play, so many records a frame.
  static void StartPreloadingAudio(std::vector<engine::Ref<AudioEventData>> records, int count);
  static void PreloadData(int count);
  static void ReleasePreloadedData();

  // For the events themselves.
  static void DestroyAudioEvent(AudioEvent* event);
  static void RegisterActiveAudioEvent(AudioEvent* event);
  static void UnregisterActiveAudioEvent(AudioEvent* event);
  static engine::AudioMixerGroup* EffectsGroup();
};

}  // namespace game
