#pragma once
// The pool of playing sounds.
#include "audio/enums.h"
#include "engine/component.h"

namespace engine {
class AudioSource;
}

namespace game {

class AudioEventData;

// One playing sound, on an object of its own.
class AudioEvent : public engine::Component {
 public:
  void SetVolume(float volume);  // 0 to 1
  void SetPitch(float pitch);    // 0 to 5
  void Play();
  void Stop(bool immediate);
  bool IsPlaying() const;
  int EventAttributes = 0;  // EAudioEventAttributes

 private:
  friend struct AudioEventManager;
  engine::Ref<engine::AudioSource> sourceMain_;
  float clipVolume_ = 1, clipPitch_ = 1;
};

struct AudioEventManager {
  static void Init(int poolSize);  // how many sounds play at once
  static void OnUpdate() {}
  // Null without data or when the pool is full.
  static AudioEvent* CreateAudioEvent(AudioEventData* data, engine::SceneObject* parent, int attributes);
};

}  // namespace game
