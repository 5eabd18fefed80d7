#pragma once
// The game's volumes by name: groups in a tree, each with a volume in decibels that the game sets (0 is full, -80 is
// silence), and snapshots, the moods that turn groups down or up on top of it. So a change of mood never undoes what
// the player muted.
//
//   content/mixer/Music.json    { "class": "AudioMixerGroup" }
//   content/mixer/Game.json     { "class": "AudioMixer", "groups": ["@mixer/Music", "@mixer/SFX"] }
//   content/mixer/Calm.json     { "class": "AudioMixerSnapshot", "mixer": "@mixer/Game", "volumes": { "Music": -9 } }
#include <map>
#include <string>
#include <vector>

#include "engine/content/resources.h"

namespace engine {

class AudioMixerGroup : public Asset {
 public:
  static constexpr float kSilence = -80;

  void Describe(Fields&) override;
  float Volume() const { return volume_; }
  void SetVolume(float decibels) { volume_ = decibels; }
  void ChangeMood(float decibels, float seconds);
  float Gain() const;  // what a sound is multiplied by, with all groups above

  Ref<AudioMixerGroup> parent;

 private:
  float Mood() const;
  float volume_ = 0;
  float moodFrom_ = 0, moodTo_ = 0;     // decibels
  double moodStart_ = 0, moodEnd_ = 0;  // on the sound clock
};

class AudioMixer : public Asset {
 public:
  void Describe(Fields&) override;
  AudioMixerGroup* Find(std::string_view group) const;
  bool SetVolume(std::string_view group, float decibels);  // false when there is no such group
  std::optional<float> Volume(std::string_view group) const;

  std::vector<Ref<AudioMixerGroup>> groups;
};

class AudioMixerSnapshot : public Asset {
 public:
  void Describe(Fields&) override;
  void OnLoad() override;
  void MoveTo(float seconds);  // every group of the mixer; those that aren't listed go back to 0

  Ref<AudioMixer> mixer;
  std::map<std::string, float> volumes;  // decibels by group
};

}  // namespace engine
