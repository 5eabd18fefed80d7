#include "engine/sound/sound_source.h"

#include <algorithm>
#include <cmath>

#include "engine/sound/sound_mixer.h"

namespace engine {

namespace {
int64_t ToFrames(double seconds, int rate) { return int64_t(std::llround(std::max(0.0, seconds) * rate)); }
}  // namespace

void SoundSource::SetSound(std::shared_ptr<const Samples> sound) {
  if (sound == sound_) return;
  Stop();
  sound_ = std::move(sound);
}

void SoundSource::Play() {
  if (paused_)
    Resume();
  else
    PlayAt(0);
}

void SoundSource::PlayAt(double clock) {
  if (IsPlaying()) position_ = 0;
  paused_ = false;
  Begin(ToFrames(clock, SoundMixer::kRate));
}

void SoundSource::Begin(int64_t start) {
  if (!sound_ || sound_->Frames() == 0 || !OnPlay()) return;
  if (!mixer_) mixer_ = &SoundMixer::Shared();
  if (IsPlaying()) mixer_->Release(voice_);
  start_ = start;
  voice_ = mixer_->Take(*this);
}

void SoundSource::StopAt(double clock) {
  end_ = ToFrames(clock, SoundMixer::kRate);
  if (IsPlaying()) mixer_->channels_[size_t(voice_)].ends = true;
}

void SoundSource::Stop() {
  if (IsPlaying()) mixer_->Release(voice_);
  HasEnded();
}

void SoundSource::HasEnded() {
  voice_ = -1;
  position_ = 0;
  end_ = kNever;
  paused_ = false;
}

double SoundSource::Time() const { return sound_ ? double(position_) / sound_->Rate() : 0; }

void SoundSource::SetTime(double seconds) {
  if (!sound_) return;
  int64_t position =
      std::clamp<int64_t>(ToFrames(seconds, sound_->Rate()), 0, std::max<int64_t>(0, sound_->Frames() - 1));
  if (position == position_) return;
  position_ = position;
  if (IsPlaying() && !mixer_->channels_[size_t(voice_)].fresh) Begin(start_);
}

}  // namespace engine
