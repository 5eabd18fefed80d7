#include "engine/sound/audio_mixer.h"

#include "engine/content/origins.h"
#include "engine/sound/sound_mixer.h"

namespace engine {

CLASS(AudioMixerGroup);
CLASS(AudioMixer);
CLASS(AudioMixerSnapshot);

void AudioMixerGroup::Describe(Fields& f) {
  Asset::Describe(f);
  f("parent", parent);
}

void AudioMixerGroup::ChangeMood(float decibels, float seconds) {
  moodFrom_ = Mood();
  moodTo_ = decibels;
  moodStart_ = SoundMixer::Shared().Clock();
  moodEnd_ = moodStart_ + double(seconds);
}

float AudioMixerGroup::Mood() const {
  if (moodFrom_ == moodTo_) return moodTo_;
  double now = SoundMixer::Shared().Clock();
  if (now >= moodEnd_) return moodTo_;
  return Lerp(moodFrom_, moodTo_, float((now - moodStart_) / (moodEnd_ - moodStart_)));
}

float AudioMixerGroup::Gain() const {
  float decibels = volume_ + Mood();
  if (volume_ <= kSilence || decibels <= kSilence) return 0;
  float gain = decibels == 0 ? 1 : std::pow(10.0f, decibels / 20);
  return parent ? gain * parent->Gain() : gain;
}

void AudioMixer::Describe(Fields& f) {
  Asset::Describe(f);
  f("groups", groups);
}

AudioMixerGroup* AudioMixer::Find(std::string_view group) const {
  for (auto& candidate : groups)
    if (candidate && candidate->Name() == group) return candidate.Get();
  return nullptr;
}

bool AudioMixer::SetVolume(std::string_view group, float decibels) {
  AudioMixerGroup* found = Find(group);
  if (found) found->SetVolume(decibels);
  return found;
}

std::optional<float> AudioMixer::Volume(std::string_view group) const {
  AudioMixerGroup* found = Find(group);
  return found ? std::optional(found->Volume()) : std::nullopt;
}

void AudioMixerSnapshot::Describe(Fields& f) {
  Asset::Describe(f);
  f("mixer", mixer)("volumes", volumes);
}

void AudioMixerSnapshot::OnLoad() {
  for (auto& [group, volume] : volumes) {
    if (!mixer || !mixer->Find(group)) ReportContent(*this, group, "volumes." + group, "the mixer has no such group");
  }
}

void AudioMixerSnapshot::MoveTo(float seconds) {
  if (!mixer) return;
  for (auto& group : mixer->groups) {
    if (!group) continue;
    auto listed = volumes.find(group->Name());
    group->ChangeMood(listed == volumes.end() ? 0 : listed->second, seconds);
  }
}

}  // namespace engine
