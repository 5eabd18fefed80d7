#pragma once
// Keeps the frames of a window even. They begin at deadlines one period apart, so that what a sleep takes too long
// doesn't add up. The deadlines run a little faster than the display: where showing a frame waits for it, they have
// always passed, nobody sleeps, and the display alone sets the pace.
#include <chrono>

namespace engine {

class FramePacer {
 public:
  using Clock = std::chrono::steady_clock;

  // The display's rate is in whole frames a second, as systems tell it; 0 when it is unknown.
  FramePacer(Clock::time_point start, int refreshRate)
      : period_(int64_t(1e9 / (refreshRate > 0 ? refreshRate + 0.5 : 60))), due_(start) {}

  // When the next frame shall begin, after one that ended `now`.
  Clock::time_point Next(Clock::time_point now) {
    due_ += period_;
    if (now - due_ > period_) due_ = now - period_;  // one late frame is made up for, a longer stop is not
    return due_;
  }

 private:
  std::chrono::nanoseconds period_;
  Clock::time_point due_;
};

}  // namespace engine
