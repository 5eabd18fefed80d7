#pragma once
// Unix time in milliseconds, and durations that stay at the border instead of overflowing.
#include <cstdint>

#include "engine/platform/date_time.h"

namespace game {

class TimeUtils {
 public:
  static int64_t CurrentTimeMillis() { return ToTimeMillis(engine::DateTime::UtcNow()); }
  static int64_t ToTimeMillis(engine::DateTime time);  // a time of no kind counts as local
  static engine::DateTime ToDateTime(int64_t timeMillis);
  static int64_t DeltaTimeMillis(engine::DateTime one, engine::DateTime another);
  static engine::TimeSpan GetTimeZoneOffset(engine::DateTime time);
  static engine::TimeSpan CurrentTimeZoneOffset() { return GetTimeZoneOffset(engine::DateTime::Now()); }
  static int CurrentTimeZoneOffsetSeconds() { return int(CurrentTimeZoneOffset().TotalSeconds()); }
};

engine::TimeSpan AddSafely(engine::TimeSpan a, engine::TimeSpan b);
engine::TimeSpan SubtractSafely(engine::TimeSpan a, engine::TimeSpan b);

}  // namespace game
