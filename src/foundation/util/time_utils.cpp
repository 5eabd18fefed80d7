#include "foundation/util/time_utils.h"

#include <limits>

namespace game {

using namespace engine;

namespace {

constexpr int64_t kTicksPerMillisecond = DateTime::kTicksPerSecond / 1000;

TimeSpan Border(bool negative) {
  return {negative ? std::numeric_limits<int64_t>::min() : std::numeric_limits<int64_t>::max()};
}

}  // namespace

int64_t TimeUtils::ToTimeMillis(DateTime time) {
  return (time.ToUtc().ticks - DateTime::kUnixEpoch) / kTicksPerMillisecond;
}
DateTime TimeUtils::ToDateTime(int64_t timeMillis) {
  return {timeMillis * kTicksPerMillisecond + DateTime::kUnixEpoch, DateKind::Utc};
}
int64_t TimeUtils::DeltaTimeMillis(DateTime one, DateTime another) {
  return (one.ToUtc() - another.ToUtc()).ticks / kTicksPerMillisecond;
}
TimeSpan TimeUtils::GetTimeZoneOffset(DateTime time) { return {Clock::Current().ZoneOffset(time.ToUtc().ticks)}; }

TimeSpan AddSafely(TimeSpan a, TimeSpan b) {
  TimeSpan sum;
  return __builtin_add_overflow(a.ticks, b.ticks, &sum.ticks) ? Border(a.ticks < 0) : sum;
}
TimeSpan SubtractSafely(TimeSpan a, TimeSpan b) {
  TimeSpan difference;
  return __builtin_sub_overflow(a.ticks, b.ticks, &difference.ticks) ? Border(a.ticks < 0) : difference;
}

}  // namespace game
