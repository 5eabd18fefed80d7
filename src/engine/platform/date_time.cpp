#include "engine/platform/date_time.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <ctime>
#include <limits>
#include <stdexcept>

namespace engine {

namespace {

constexpr int64_t kTicksPerDay = 86'400 * DateTime::kTicksPerSecond;
constexpr int64_t kTicksMask = (int64_t(1) << 62) - 1;

const Clock machineClock;
std::atomic<const Clock*> currentClock = &machineClock;

std::chrono::year_month_day CalendarDay(int64_t ticks) {
  return std::chrono::sys_days(std::chrono::days(ticks / kTicksPerDay - DateTime::kUnixEpoch / kTicksPerDay));
}

}  // namespace

TimeSpan TimeSpan::Seconds(double seconds) {
  // Apart, whole seconds and the rest lose no digit.
  const double whole = std::trunc(seconds);
  if (!(std::abs(whole) < 9e11)) {
    if (std::isnan(seconds)) return {};
    return {seconds < 0 ? std::numeric_limits<int64_t>::min() : std::numeric_limits<int64_t>::max()};
  }
  return {int64_t(whole) * DateTime::kTicksPerSecond + std::llround((seconds - whole) * 1e7)};
}
int TimeSpan::Days() const { return int(ticks / kTicksPerDay); }
int TimeSpan::Hours() const { return int(ticks / (3600 * DateTime::kTicksPerSecond) % 24); }
int TimeSpan::Minutes() const { return int(ticks / (60 * DateTime::kTicksPerSecond) % 60); }
int TimeSpan::Seconds() const { return int(ticks / DateTime::kTicksPerSecond % 60); }

bool DateTime::IsDay(int year, int month, int day) {
  const std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(unsigned(month)),
                                         std::chrono::day(unsigned(day))};
  return year >= 1 && year <= 9999 && month >= 1 && month <= 12 && day >= 1 && day <= 31 && date.ok();
}
DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second, DateKind kind) {
  const bool isTime = hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
  if (!IsDay(year, month, day) || !isTime) throw std::out_of_range("no such date or time");
  const std::chrono::sys_days date =
      std::chrono::year(year) / std::chrono::month(unsigned(month)) / std::chrono::day(unsigned(day));
  const int64_t seconds = (hour * 60 + minute) * 60 + second;
  return {kUnixEpoch + date.time_since_epoch().count() * kTicksPerDay + seconds * kTicksPerSecond, kind};
}
DateTime DateTime::FromUnixSeconds(double seconds) { return DateTime{kUnixEpoch, DateKind::Utc}.AddSeconds(seconds); }
DateTime DateTime::UtcNow() { return {Clock::Current().UtcTicks(), DateKind::Utc}; }
DateTime DateTime::Now() { return UtcNow().ToLocal(); }
double DateTime::UnixSeconds() const { return double(ToUtc().ticks - kUnixEpoch) / 1e7; }

int DateTime::Year() const { return int(CalendarDay(ticks).year()); }
int DateTime::Month() const { return int(unsigned(CalendarDay(ticks).month())); }
int DateTime::Day() const { return int(unsigned(CalendarDay(ticks).day())); }
int DateTime::Hour() const { return int(ticks / (3600 * kTicksPerSecond) % 24); }
int DateTime::Minute() const { return int(ticks / (60 * kTicksPerSecond) % 60); }
int DateTime::Second() const { return int(ticks / kTicksPerSecond % 60); }
int DateTime::Millisecond() const { return int(ticks / (kTicksPerSecond / 1000) % 1000); }
Weekday DateTime::DayOfWeek() const { return Weekday((ticks / kTicksPerDay + 1) % 7); }  // the first day was a Monday
DateTime DateTime::Date() const { return {ticks - ticks % kTicksPerDay, kind}; }

DateTime operator+(const DateTime& a, TimeSpan b) {
  int64_t sum;
  if (__builtin_add_overflow(a.ticks, b.ticks, &sum)) sum = b.ticks < 0 ? 0 : DateTime::kLastTick;
  return {std::clamp(sum, int64_t(0), DateTime::kLastTick), a.kind};
}

DateTime DateTime::ToUtc() const {
  if (kind == DateKind::Utc) return *this;
  // The zone's rule asks for the moment in UTC, which is what we look for: the second guess hits it.
  const Clock& clock = Clock::Current();
  const int64_t nearly = ticks - clock.ZoneOffset(ticks);
  const DateTime utc = *this + TimeSpan{-clock.ZoneOffset(nearly)};
  return {utc.ticks, DateKind::Utc};
}
DateTime DateTime::ToLocal() const {
  if (kind == DateKind::Local) return *this;
  const DateTime local = *this + TimeSpan{Clock::Current().ZoneOffset(ticks)};
  return {local.ticks, DateKind::Local};
}

int64_t DateTime::ToBinary() const {
  const int64_t stored = kind == DateKind::Local ? ToUtc().ticks : ticks;
  return int64_t(uint64_t(kind) << 62) | stored;
}
DateTime DateTime::FromBinary(int64_t binary) {
  const int64_t ticks = std::min(binary & kTicksMask, kLastTick);
  switch (uint64_t(binary) >> 62) {
    case 0:
      return {ticks, DateKind::Unspecified};
    case 1:
      return {ticks, DateKind::Utc};
    default:
      return DateTime{ticks, DateKind::Utc}.ToLocal();
  }
}

int64_t Clock::UtcTicks() const {
  using Ticks = std::chrono::duration<int64_t, std::ratio<1, DateTime::kTicksPerSecond>>;
  const auto now = std::chrono::system_clock::now().time_since_epoch();
  return DateTime::kUnixEpoch + std::chrono::duration_cast<Ticks>(now).count();
}
int64_t Clock::SteadyTicks() const {
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return now.tv_sec * DateTime::kTicksPerSecond + now.tv_nsec / 100;
}
int64_t Clock::ZoneOffset(int64_t utcTicks) const {
  const std::time_t seconds = (utcTicks - DateTime::kUnixEpoch) / DateTime::kTicksPerSecond;
  std::tm local{};
  return localtime_r(&seconds, &local) ? local.tm_gmtoff * DateTime::kTicksPerSecond : 0;
}
const Clock& Clock::Current() { return *currentClock.load(); }
void Clock::Use(const Clock* clock) { currentClock = clock ? clock : &machineClock; }

SteppedClock::SteppedClock(DateTime localStart, int64_t zoneOffset)
    : utcTicks_(localStart.ticks - zoneOffset), zoneOffset_(zoneOffset) {}
void SteppedClock::Advance(double seconds) {
  const int64_t ticks = TimeSpan::Seconds(seconds).ticks;
  utcTicks_ += ticks;
  if (ticks > 0) steadyTicks_ += ticks;
}

}  // namespace engine
