#pragma once
// Sounds in the scene: a source plays a clip, the listener is where they are heard from.
#include "engine/objects/component.h"
#include "engine/sound/sound_source.h"

namespace engine {

class AudioClip;
class AudioMixerGroup;

ENUM(AudioRolloffMode, Logarithmic, Linear, Custom);  // Custom sounds like Linear

// Plays only while its object is active, and stops with it. `spatialBlend` leads from a sound without a place (0) to
// one that comes from where the object is (1).
class AudioSource : public Component, public SoundSource {
 public:
  void Describe(Fields&) override;
  void StartUp() override;
  void OnEnable() override;
  void OnDisable() override { Stop(); }

  AudioClip* Clip() const;
  void SetClip(Ref<AudioClip> clip);  // another one than before stops what plays

  bool playOnStart = false;  // whenever it is switched on
  Ref<AudioMixerGroup> output;
  float spatialBlend = 0;
  float spread = 0;  // degrees: at 180 it comes from both sides alike
  float dopplerLevel = 0;
  float minDistance = 1;    // full volume up to this distance
  float maxDistance = 500;  // no quieter beyond this one
  AudioRolloffMode rolloffMode = AudioRolloffMode::Logarithmic;
  bool bypassEffects = false, bypassListenerEffects = false,
       bypassReverbZones = false;  // there are none yet to go round

 protected:
  bool OnPlay() override;
  Placement Place() override;

 private:
  float VolumeAt(float distance) const;
  Ref<AudioClip> clip_;
  float lastDistance_ = -1;  // -1 before the first frame that is heard
};

class AudioListener : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;
  static AudioListener* Current();  // the one switched on last; without any, sounds have no place
};

// A place with an echo of its own; so far only its size is used.
class AudioReverbZone : public Component {
 public:
  void Describe(Fields&) override;
  float minDistance = 10, maxDistance = 15;
};

}  // namespace engine
