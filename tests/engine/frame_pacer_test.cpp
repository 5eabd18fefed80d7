#include "engine/platform/frame_pacer.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

using namespace std::chrono_literals;
using Clock = FramePacer::Clock;

TEST(FramePacer, SleepsThatTakeTooLongDontAddUp) {
  Clock::time_point now;
  FramePacer pacer(now, 0);
  for (int frame = 0; frame < 600; ++frame) now = std::max(now + 5ms, pacer.Next(now + 5ms)) + 400us;
  EXPECT_NEAR(std::chrono::duration<double>(now.time_since_epoch()).count(), 10, 0.001);
}

TEST(FramePacer, LeavesThePaceToADisplayThatIsWaitedFor) {
  for (double rate : {59.94, 60.05, 143.9}) {
    Clock::time_point now;
    FramePacer pacer(now, int(rate + 0.5));
    for (int frame = 0; frame < 10000; ++frame) {
      now += std::chrono::nanoseconds(int64_t(1e9 / rate));
      ASSERT_LE(pacer.Next(now), now) << rate;
    }
  }
}

TEST(FramePacer, DoesNotHurryAfterAStop) {
  Clock::time_point now;
  FramePacer pacer(now, 0);
  now += 3s;
  int atOnce = 0;
  while (pacer.Next(now) <= now) ++atOnce;
  EXPECT_LE(atOnce, 2);
}

}  // namespace
}  // namespace engine
