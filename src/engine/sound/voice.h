#pragma once
// One sound as the mixing thread plays it. It allocates nothing, and every change of its volume takes a few
// milliseconds, so it never clicks. Times are frames of the mix since it began.
#include <cstdint>

#include "engine/sound/samples.h"

namespace engine {

class Voice {
 public:
  static constexpr int kRamp = 384;  // frames that a change of volume takes: 8 ms
  static constexpr int64_t kNever = int64_t(1) << 60;
  static constexpr uint64_t kOneFrame = uint64_t(1) << 32;  // positions have 32 bits of fraction

  struct Settings {
    float left = 1, right = 1;  // gains
    uint64_t step = kOneFrame;  // frames of the samples for each frame of the mix
    bool loop = false, paused = false;
  };

  void Start(const Samples& samples, int64_t offset, int64_t start, int64_t end, const Settings& settings);
  void Follow(const Settings& settings);
  void EndAt(int64_t end) { end_ = end; }
  void Leave();  // fades out, then is over

  // Adds its next frames, left and right in turn, to `out`. Without one it takes the same steps unheard.
  void Play(float* out, int frames, int64_t clock);

  int64_t Position() const { return int64_t(position_ / kOneFrame); }
  bool HasEnded() const { return leaving_ || over_; }  // for the game; the last fade may still be heard
  bool IsOver() const { return over_; }

 private:
  void FadeTo(float left, float right);
  int64_t FramesLeft() const;  // until the samples end
  template <int channels>
  void Add(float* out, int frames);
  const int16_t* Frame(const int16_t* data, int64_t index) const;

  const Samples* samples_ = nullptr;
  uint64_t position_ = 0, length_ = 0;
  int64_t start_ = 0, end_ = kNever;
  Settings settings_;
  float left_ = 0, right_ = 0, leftStep_ = 0, rightStep_ = 0;  // gains now, and their change a frame while ramp_ lasts
  int ramp_ = 0;
  bool begun_ = false, leaving_ = false, over_ = true;
};

}  // namespace engine
