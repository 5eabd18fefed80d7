/*
 * Keeps two lists side by side: channels_ holds what the game wants and voices_ what is being
 * mixed, with one index for both. Publish() gathers settings from the sources and hands them to
 * the voices; Mix() plays the voices, and Refresh() brings positions and endings back. The lock
 * guards the voices and the frame count, and slow work is kept outside it so that Mix() isn't held
 * up.
 */
#include "engine/sound/sound_mixer.h"

#include <algorithm>
#include <cmath>

#include "engine/platform/log.h"

namespace engine {

namespace {

Voice::Settings SettingsOf(const SoundSource& source, bool paused, float volume, float pan, float pitch, int rate) {
  Voice::Settings settings;
  float gain = !source.mute && volume > 0 ? volume : 0;
  settings.left = gain * std::clamp(1 - pan, 0.0f, 1.0f);
  settings.right = gain * std::clamp(1 + pan, 0.0f, 1.0f);
  double step = double(pitch) * rate / SoundMixer::kRate;
  // The step is in fixed point: a sound at half the mixer's rate and pitch 1 moves on by half of
  // kOneFrame a frame. A pitch of 0 or less stands still.
  settings.step = step > 0 ? uint64_t(std::llround(std::min(step, 64.0) * double(Voice::kOneFrame))) : 0;
  settings.loop = source.loop;
  settings.paused = paused;
  return settings;
}

}  // namespace

SoundMixer::~SoundMixer() {
  for (Channel& channel : channels_)
    if (channel.source) channel.source->HasEnded();
}

int SoundMixer::Playing() const {
  return int(std::count_if(channels_.begin(), channels_.end(), [](const Channel& c) { return c.source != nullptr; }));
}

int SoundMixer::Take(SoundSource& source) {
  for (size_t i = 0; i < channels_.size(); ++i) {
    if (channels_[i].taken) continue;
    channels_[i] = {true, true, false, false, &source, source.sound_, {}};
    return int(i);
  }
  LogWarning("More than " + std::to_string(kVoices) + " sounds at once: one stays silent.");
  return -1;
}

// The channel stays taken until Refresh() finds its voice over, so that Take() can't give it away
// while it still sounds.
void SoundMixer::Release(int voice) {
  Channel& channel = channels_[size_t(voice)];
  channel.source = nullptr;
  channel.leaves = true;
  if (channel.fresh) channel = {};  // nobody heard of it yet
}

void SoundMixer::Publish() {
  for (Channel& channel : channels_) {
    SoundSource* source = channel.source;
    if (!source) continue;
    if (waits_)
      channel.sound->Wait();
    else if (heard_)
      channel.sound->Prepare();
    // A sound that isn't made yet is held paused, so its beginning isn't missed. When nothing is
    // heard, it runs on without samples.
    const bool isMade = !heard_ || channel.sound->Get();
    auto place = source->Place();
    channel.settings = SettingsOf(*source, source->paused_ || !isMade, source->volume * place.volume,
                                  source->pan + place.pan, source->pitch * place.pitch, channel.sound->Rate());
  }
  // Waiting for samples and asking sources for their place is done by now; under the lock there
  // are only short handovers.
  std::lock_guard guard(lock_);
  for (size_t i = 0; i < channels_.size(); ++i) {
    Channel& channel = channels_[i];
    Voice& voice = voices_[i];
    if (!channel.taken) continue;
    // Comes first, as a released channel has no source to read from.
    if (channel.leaves) {
      voice.Leave();
    } else if (SoundSource* source = channel.source) {
      if (channel.fresh)
        voice.Start(*channel.sound, source->position_, source->start_, source->end_, channel.settings);
      else
        voice.Follow(channel.settings);
      if (channel.ends) voice.EndAt(source->end_);
    }
    channel.fresh = channel.ends = channel.leaves = false;
  }
}

void SoundMixer::Refresh() {
  std::array<bool, kVoices> over{};
  {
    std::lock_guard guard(lock_);
    clock_ = mixed_;
    for (size_t i = 0; i < channels_.size(); ++i) {
      Channel& channel = channels_[i];
      // The voice of a fresh channel still tells of the sound before it, which would end the new
      // one at once.
      if (!channel.taken || channel.fresh) continue;
      over[i] = voices_[i].IsOver();
      if (!channel.source) continue;
      channel.source->position_ = voices_[i].Position();
      if (!voices_[i].HasEnded()) continue;
      channel.source->HasEnded();
      channel.source = nullptr;
    }
  }
  for (size_t i = 0; i < channels_.size(); ++i)
    if (over[i]) channels_[i] = {};  // may free the samples
}

void SoundMixer::Mix(float* out, int frames) {
  std::lock_guard guard(lock_);
  if (out) std::fill(out, out + frames * 2, 0.0f);
  for (Voice& voice : voices_)
    if (!voice.IsOver()) voice.Play(out, frames, mixed_);
  if (out) Limit(out, frames);
  mixed_ += frames;
}

// Turns everything down for a moment when many sounds add up to more than the output can take.
void SoundMixer::Limit(float* out, int frames) {
  constexpr float kRelease = 0.9999f;  // back after a fifth of a second
  constexpr float kHighest = 0.89f;    // a decibel below full: devices and encoders add a little
  for (float* end = out + frames * 2; out != end; out += 2) {
    // The peak jumps up at once and sinks slowly, across calls too. At 1.78 both sides are halved,
    // which keeps the sound in its place; it takes about 6900 quiet frames to sink back to 0.89.
    peak_ = std::max({std::abs(out[0]), std::abs(out[1]), peak_ * kRelease});
    if (peak_ <= kHighest) continue;
    out[0] *= kHighest / peak_;
    out[1] *= kHighest / peak_;
  }
}

}  // namespace engine
