#include <gtest/gtest.h>

#include "test_data.h"

namespace game {
namespace {

using engine::DateTime;

int Stamp(int day, int hour, int minute, int second) {  // in UTC+8, as the test's clock
  return int((DateTime::Of(2026, 1, day, hour, minute, second).ticks - DateTime::kUnixEpoch) / 10'000'000) - 8 * 3600;
}

TEST(Time, ADayCountsOnceHoweverItPasses) {
  TestData game;
  game.EnterGame();
  EXPECT_EQ(game.Record().activityDay, 0);
  game.clock.Advance(11.99 * 3600);  // shortly before midnight
  game.Run(130);
  EXPECT_EQ(game.Record().activityDay, 1) << "while playing";
  game.Record().firstEnterEndless = 1;
  game.Run(300);
  EXPECT_EQ(game.Record().activityDay, 1);

  game.Close();
  game.clock.Advance(3 * 86400);
  game.Start();
  game.EnterGame();
  EXPECT_EQ(game.Record().activityDay, 2) << "while closed";
  EXPECT_TRUE(game.Time().IsLoginSameDate());
  EXPECT_EQ(game.Record().firstEnterEndless, 0);
  game.Run(300);
  game.Close();
  game.Start();
  game.EnterGame();
  game.Run(61);
  EXPECT_EQ(game.Record().activityDay, 2);
}

TEST(Time, SettingTheClockWhilePlayingMovesNothing) {
  TestData game;
  game.EnterGame();
  const int before = RZTimeDateMgr::GetNowTimeSpan(true);
  game.clock.Advance(-2 * 86400);
  game.Run(61);
  EXPECT_EQ(RZTimeDateMgr::GetNowTimeSpan(true), before + 61);
  EXPECT_EQ(RZTimeDateMgr::GetNowTimeSpan(false), before + 61 - 2 * 86400);
  EXPECT_EQ(game.Record().activityDay, 0);
}

TEST(Time, StandsStillWhereTheRecordCanHoldNoMore) {
  TestData game;
  game.clock.Advance(20 * 365 * 86400.0);
  game.EnterGame();
  EXPECT_EQ(game.Record().acrossDayTime, std::numeric_limits<int>::max());
}

TEST(Time, PeriodsOfTheDayLieBetweenHours) {
  TestData game;  // at noon
  game.EnterGame();
  const std::vector<int> hours = {24, 18, 9};
  EXPECT_TRUE(RZTimeDateMgr::TimeIsInArea(Stamp(5, 9, 0, 0), hours));
  EXPECT_FALSE(RZTimeDateMgr::TimeIsInArea(Stamp(5, 8, 59, 59), hours));
  EXPECT_FALSE(RZTimeDateMgr::TimeIsInArea(Stamp(5, 18, 0, 0), hours));
  EXPECT_FALSE(RZTimeDateMgr::TimeIsInArea(Stamp(4, 12, 0, 0), {}));
}

TEST(Time, OnlyPlayIsPlayTime) {
  TestData game;
  game.EnterGame();
  game.Run(125);
  game.Close();
  game.clock.Advance(8 * 3600);
  game.Start();
  game.EnterGame();
  game.Run(65);
  Main::Instance().eventBus->FireEvent(CommonEvents::APP_PAUSE, false);
  game.Run(600);  // in the background
  Main::Instance().eventBus->FireEvent(CommonEvents::APP_RESUME);
  game.Run(60);
  EXPECT_NEAR(game.Time().TotalOnlineTime(), 125 + 65 + 60, 60);
  EXPECT_EQ(game.Record().totalOnlineTime, game.Time().TotalOnlineTime());
}

TEST(Time, DaysAreToldApartByLocalMidnight) {
  TestData game;
  struct {
    int last, now;
    bool differ;
  } cases[] = {
      {Stamp(5, 23, 59, 59), Stamp(6, 0, 0, 5), true}, {Stamp(5, 23, 59, 0), Stamp(6, 0, 0, 0), true},
      {Stamp(6, 0, 0, 0), Stamp(6, 0, 1, 0), false},   {Stamp(6, 0, 0, 0), Stamp(6, 0, 0, 0), false},
      {Stamp(6, 8, 0, 0), Stamp(6, 23, 0, 0), false},
  };
  for (auto& c : cases) EXPECT_EQ(RZTimeDateMgr::IsSameDate(c.last, c.now), c.differ) << c.last << " " << c.now;
}

TEST(Time, IsWrittenForPeople) {
  EXPECT_EQ(RZTimeDateMgr::Sec_to_hms(3725), "01:02:05");
  EXPECT_EQ(RZTimeDateMgr::Sec_to_hms(86400 + 3600 + 60 + 1), "01:01:01");
  EXPECT_EQ(RZTimeDateMgr::StrTimeFormat(60), "60秒");
  EXPECT_EQ(RZTimeDateMgr::StrTimeFormat(3600), "60分钟0秒");
  EXPECT_EQ(RZTimeDateMgr::StrTimeFormat(3601), "1小时0分钟");
  EXPECT_EQ(RZTimeDateMgr::StrTimeFormat(86401), "1天");
}

TEST(Time, RangesAreLocalDates) {
  TestData game;
  game.EnterGame();
  EXPECT_TRUE(RZTimeDateMgr::StrTimeEnable("2026/1/5 12:00-2026/2/1"));
  EXPECT_FALSE(RZTimeDateMgr::StrTimeEnable("2026/1/1-2026/1/5 12:00"));
  EXPECT_EQ(RZTimeDateMgr::StrTimeSurplus("2026/1/1-2026/1/5 13:00"), 3600);
  EXPECT_EQ(RZTimeDateMgr::GetZeroPoint(), "12:00:00");
  EXPECT_THROW(RZTimeDateMgr::StrTimeSurplus("always"), std::invalid_argument);
}

}  // namespace
}  // namespace game
