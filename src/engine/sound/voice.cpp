#include "engine/sound/voice.h"

#include <algorithm>

namespace engine {

void Voice::Start(const Samples& samples, int64_t offset, int64_t start, int64_t end, const Settings& settings) {
  *this = Voice();
  samples_ = &samples;
  length_ = uint64_t(samples.Frames()) * kOneFrame;
  position_ = uint64_t(offset) * kOneFrame;
  start_ = start;
  end_ = end;
  settings_ = settings;
  over_ = position_ >= length_;
}

void Voice::Follow(const Settings& settings) {
  bool changed =
      settings.left != settings_.left || settings.right != settings_.right || settings.paused != settings_.paused;
  settings_ = settings;
  if (changed && begun_ && !leaving_) FadeTo(settings.paused ? 0 : settings.left, settings.paused ? 0 : settings.right);
}

void Voice::FadeTo(float left, float right) {
  ramp_ = kRamp;
  leftStep_ = (left - left_) / kRamp;
  rightStep_ = (right - right_) / kRamp;
}

void Voice::Leave() {
  if (leaving_) return;
  leaving_ = true;
  if (!begun_ || (settings_.paused && ramp_ == 0))
    over_ = true;
  else
    FadeTo(0, 0);
}

int64_t Voice::FramesLeft() const {
  if (settings_.step == 0) return kNever;
  return int64_t((length_ - position_ + settings_.step - 1) / settings_.step);
}

void Voice::Play(float* out, int frames, int64_t clock) {
  int done = 0;
  if (!begun_) {
    if (settings_.paused) {  // a pause puts off what is scheduled
      start_ += frames;
      end_ += frames;
      return;
    }
    if (start_ >= clock + frames) return;
    done = int(std::max<int64_t>(0, start_ - clock));
    begun_ = true;
    left_ = settings_.left;
    right_ = settings_.right;
    if (position_ > 0) {  // begins in the middle of a wave
      left_ = right_ = 0;
      FadeTo(settings_.left, settings_.right);
    }
  }
  while (done < frames && !over_) {
    if (settings_.paused && ramp_ == 0) {
      end_ += frames - done;
      return;
    }
    int64_t now = clock + done;
    if (now >= end_) Leave();
    int64_t count = std::min<int64_t>(frames - done, FramesLeft());
    if (ramp_ > 0) count = std::min<int64_t>(count, ramp_);
    if (!leaving_) count = std::min(count, end_ - now);
    int n = int(count);
    if (out) samples_->Channels() == 1 ? Add<1>(out + done * 2, n) : Add<2>(out + done * 2, n);
    done += n;
    position_ += settings_.step * uint64_t(n);
    if (position_ >= length_) {
      if (settings_.loop)
        position_ %= length_;
      else
        over_ = true;
    }
    if (ramp_ > 0) {
      left_ += leftStep_ * float(n);
      right_ += rightStep_ * float(n);
      ramp_ -= n;
      if (ramp_ == 0) {
        bool silent = leaving_ || settings_.paused;
        left_ = silent ? 0 : settings_.left;
        right_ = silent ? 0 : settings_.right;
        leftStep_ = rightStep_ = 0;
        if (leaving_) over_ = true;
      }
    }
  }
}

const int16_t* Voice::Frame(const int16_t* data, int64_t index) const {
  static constexpr int16_t kSilence[2] = {};
  int64_t count = samples_->Frames();
  if (index < 0 || index >= count) {
    if (!settings_.loop) return kSilence;
    index = (index + count) % count;
  }
  return data + index * samples_->Channels();
}

template <int channels>
void Voice::Add(float* out, int frames) {
  constexpr float kScale = 1 / 32768.0f;
  const int16_t* data = samples_->Get();
  if (!data) return;  // the mixer has only just got a listener
  int64_t count = samples_->Frames();
  float left = left_ * kScale, right = right_ * kScale;
  float leftStep = leftStep_ * kScale, rightStep = rightStep_ * kScale;
  uint64_t position = position_;
  if (settings_.step == kOneFrame && position % kOneFrame == 0) {
    const int16_t* at = data + position / kOneFrame * channels;
    for (int i = 0; i < frames; ++i, at += channels, out += 2, left += leftStep, right += rightStep) {
      out[0] += left * at[0];
      out[1] += right * at[channels - 1];
    }
    return;
  }
  for (int i = 0; i < frames; ++i, position += settings_.step, out += 2, left += leftStep, right += rightStep) {
    int64_t index = int64_t(position / kOneFrame);
    float t = float(uint32_t(position)) * (1 / 4294967296.0f);
    const int16_t *a, *b, *c, *d;
    if (index >= 1 && index + 2 < count) {
      b = data + index * channels;
      a = b - channels;
      c = b + channels;
      d = c + channels;
    } else {
      a = Frame(data, index - 1);
      b = Frame(data, index);
      c = Frame(data, index + 1);
      d = Frame(data, index + 2);
    }
    float value[2];
    for (int k = 0; k < channels; ++k) {  // a cubic through the four neighbours
      float slope = 0.5f * float(c[k] - a[k]);
      float curve = float(a[k]) - 2.5f * float(b[k]) + 2.0f * float(c[k]) - 0.5f * float(d[k]);
      float bend = 0.5f * float(d[k] - a[k]) + 1.5f * float(b[k] - c[k]);
      value[k] = ((bend * t + curve) * t + slope) * t + float(b[k]);
    }
    out[0] += left * value[0];
    out[1] += right * value[channels - 1];
  }
}

}  // namespace engine
