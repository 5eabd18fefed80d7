#include "engine/platform/date_time.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>
#include <limits>

namespace engine {
namespace {

constexpr int64_t kHour = 3600 * DateTime::kTicksPerSecond;

struct DateTimeTest : ::testing::Test {
  DateTimeTest() { Clock::Use(&clock); }
  ~DateTimeTest() override { Clock::Use(nullptr); }
  SteppedClock clock{DateTime::Of(2026, 1, 5, 12), 8 * kHour};
};

TEST_F(DateTimeTest, KnowsTheCalendar) {
  const DateTime date = DateTime::Of(2024, 2, 29, 23, 59, 58);
  EXPECT_EQ(date.ticks, 638'448'479'980'000'000);
  EXPECT_EQ(date.Year() * 10000 + date.Month() * 100 + date.Day(), 20240229);
  EXPECT_EQ(date.Hour() * 10000 + date.Minute() * 100 + date.Second(), 235958);
  EXPECT_EQ(date.DayOfWeek(), Weekday::Thursday);
  EXPECT_EQ(date.Date(), DateTime::Of(2024, 2, 29));
  EXPECT_EQ(date.AddSeconds(2), DateTime::Of(2024, 3, 1));
  EXPECT_EQ(date.AddDays(-0.5), DateTime::Of(2024, 2, 29, 11, 59, 58));
  EXPECT_EQ(DateTime().Year(), 1);
  EXPECT_EQ(DateTime{DateTime::kLastTick}.Month(), 12);
  EXPECT_THROW(DateTime::Of(2023, 2, 29), std::out_of_range);
  EXPECT_THROW(DateTime::Of(2023, 2, 28, 24), std::out_of_range);
}

TEST_F(DateTimeTest, StaysWithinTheCalendar) {
  EXPECT_EQ(DateTime().AddDays(-1), DateTime());
  EXPECT_EQ(DateTime::Now().AddSeconds(1e300).ticks, DateTime::kLastTick);
  EXPECT_EQ(TimeSpan::Seconds(-1e300).ticks, std::numeric_limits<int64_t>::min());
  EXPECT_EQ(DateTime().ToUtc(), DateTime());
}

TEST_F(DateTimeTest, FollowsTheClockInUse) {
  EXPECT_EQ(DateTime::Now(), DateTime::Of(2026, 1, 5, 12));
  EXPECT_EQ(DateTime::UtcNow(), DateTime::Of(2026, 1, 5, 4));
  clock.Advance(0.25);
  EXPECT_EQ(DateTime::Now().Millisecond(), 250);
  EXPECT_EQ(DateTime::Of(2026, 1, 5, 4).ToLocal(), DateTime::Of(2026, 1, 5, 12));
  EXPECT_EQ(DateTime::Of(2026, 1, 5, 12).ToUtc(), DateTime::Of(2026, 1, 5, 4));
  EXPECT_EQ(DateTime::Now().ToLocal(), DateTime::Now());
}

TEST_F(DateTimeTest, CountsUnixSeconds) {
  const DateTime date = DateTime::FromUnixSeconds(1577691867.5);
  EXPECT_EQ(date, DateTime::Of(2019, 12, 30, 7, 44, 27) + TimeSpan::Seconds(0.5));
  EXPECT_EQ(date.UnixSeconds(), 1577691867.5);
  EXPECT_EQ(date.ToLocal().UnixSeconds(), 1577691867.5);
}

TEST_F(DateTimeTest, KeepsItsKindInTheBinaryForm) {
  const int64_t ticks = DateTime::Of(2026, 1, 5, 12).ticks;
  EXPECT_EQ((DateTime{ticks, DateKind::Unspecified}.ToBinary()), ticks);
  EXPECT_EQ((DateTime{ticks, DateKind::Utc}.ToBinary()), ticks | int64_t(1) << 62);
  const int64_t local = DateTime{ticks, DateKind::Local}.ToBinary();
  EXPECT_EQ(local, (ticks - 8 * kHour) | std::numeric_limits<int64_t>::min());

  const SteppedClock further(DateTime::Of(2026, 1, 5, 12), 9 * kHour);
  Clock::Use(&further);
  const DateTime read = DateTime::FromBinary(local);
  EXPECT_EQ(read.kind, DateKind::Local);
  EXPECT_EQ(read.Hour(), 13);
  EXPECT_EQ(DateTime::FromBinary(-1).Year(), 9999);  // not one of ours: still a date
}

TEST(Clock, TakesSummerTimeFromTheMachine) {
  const char* old = std::getenv("TZ");
  const std::string before = old ? old : "";
  setenv("TZ", "EST5EDT,M3.2.0,M11.1.0", 1);
  tzset();
  EXPECT_EQ(DateTime::Of(2026, 7, 1, 12).ToUtc().Hour(), 16);
  EXPECT_EQ(DateTime::Of(2026, 1, 1, 12).ToUtc().Hour(), 17);
  // The night in which the clocks go forward at two.
  EXPECT_EQ(DateTime::Of(2026, 3, 8, 1, 59).ToUtc(), DateTime::Of(2026, 3, 8, 6, 59));
  EXPECT_EQ(DateTime::Of(2026, 3, 8, 3).ToUtc(), DateTime::Of(2026, 3, 8, 7));
  old ? setenv("TZ", before.c_str(), 1) : unsetenv("TZ");
  tzset();
}

}  // namespace
}  // namespace engine
