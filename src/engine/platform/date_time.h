#pragma once
// Calendar time in ticks of 100 ns since the first day of year 1, and the one replaceable clock that tells it.
#include <atomic>
#include <compare>
#include <cstdint>

namespace engine {

enum class DateKind : uint8_t { Unspecified, Utc, Local };
enum class Weekday { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

struct TimeSpan {
  int64_t ticks = 0;
  static TimeSpan Seconds(double seconds);  // saturated
  static TimeSpan Days(double days) { return Seconds(days * 86400); }
  double TotalSeconds() const { return double(ticks) / 1e7; }
  int Days() const, Hours() const, Minutes() const, Seconds() const;  // the parts; all carry the span's sign
  friend auto operator<=>(const TimeSpan&, const TimeSpan&) = default;
};

// From midnight of 0001-01-01 to the end of 9999-12-31; sums beyond stay at the border.
struct DateTime {
  static constexpr int64_t kTicksPerSecond = 10'000'000;
  static constexpr int64_t kUnixEpoch = 621'355'968'000'000'000;
  static constexpr int64_t kLastTick = 3'155'378'975'999'999'999;

  int64_t ticks = 0;
  DateKind kind = DateKind::Unspecified;

  static bool IsDay(int year, int month, int day);
  // Throws std::out_of_range when there is no such day or time.
  static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
                     DateKind kind = DateKind::Unspecified);
  static DateTime FromUnixSeconds(double seconds);  // UTC
  static DateTime UtcNow();
  static DateTime Now();       // local
  double UnixSeconds() const;  // of the moment in UTC

  int Year() const, Month() const, Day() const, Hour() const, Minute() const, Second() const, Millisecond() const;
  Weekday DayOfWeek() const;
  DateTime Date() const;  // midnight of the same day
  DateTime AddSeconds(double seconds) const { return *this + TimeSpan::Seconds(seconds); }
  DateTime AddDays(double days) const { return *this + TimeSpan::Days(days); }
  DateTime ToUtc() const, ToLocal() const;  // an unspecified time counts as the other kind

  // The kind in the top two bits; a local time is stored as UTC and comes back in the zone of the reader.
  int64_t ToBinary() const;
  static DateTime FromBinary(int64_t binary);

  friend bool operator==(const DateTime& a, const DateTime& b) { return a.ticks == b.ticks; }  // whatever the kind
  friend auto operator<=>(const DateTime& a, const DateTime& b) { return a.ticks <=> b.ticks; }
  friend TimeSpan operator-(const DateTime& a, const DateTime& b) { return {a.ticks - b.ticks}; }
  friend DateTime operator+(const DateTime& a, TimeSpan b);
};

class Clock {
 public:
  virtual ~Clock() = default;
  virtual int64_t UtcTicks() const;     // the machine's clock
  virtual int64_t SteadyTicks() const;  // from any start; nobody can set it, and it runs on while the device sleeps
  virtual int64_t ZoneOffset(int64_t utcTicks) const;  // ticks to add for local time at that moment
  static const Clock& Current();
  static void Use(const Clock* clock);  // null: the machine's; the caller keeps it alive
};

// A clock that only its owner moves, for sessions that must repeat exactly.
class SteppedClock : public Clock {
 public:
  SteppedClock(DateTime localStart, int64_t zoneOffset);
  int64_t UtcTicks() const override { return utcTicks_; }
  int64_t ZoneOffset(int64_t) const override { return zoneOffset_; }
  int64_t SteadyTicks() const override { return steadyTicks_; }
  void Advance(double seconds);  // forwards, time passes; backwards, somebody sets the clock

 private:
  std::atomic<int64_t> utcTicks_;  // other threads write times into the log
  int64_t zoneOffset_;
  int64_t steadyTicks_ = 0;
};

}  // namespace engine
