// What is counted for the publisher: the time that a run was played, and the screens that were visited.
#include <gtest/gtest.h>

#include "data/test_data.h"
#include "publisher/runner_report_record_manager.h"
#include "publisher/sdk_ui_visit_manager.h"

namespace game {
namespace {

TEST(RunReport, CountsOnlyTheTimeThatWasPlayed) {
  TestData test;
  test.EnterGame();
  RunnerReportRecordManager& report = RunnerReportRecordManager::Instance();
  auto pass = [&](std::vector<int>& moments, double seconds) {
    moments.push_back(RZTimeDateMgr::GetNowTimeSpan(false));
    test.clock.Advance(seconds);
  };
  report.DeathCnt = 3;
  report.EnterRun();
  EXPECT_EQ(report.DeathCnt, 0);
  test.clock.Advance(10);
  pass(report.InPauseTimeList, 20);
  pass(report.OnAppPauseTime, 60);
  pass(report.OnAppResumeTime, 20);
  pass(report.OutPauseTimeList, 5);
  report.DeathRun();
  EXPECT_EQ(report.CostTime, 15);

  report.InReliveTime = RZTimeDateMgr::GetNowTimeSpan(false);
  test.clock.Advance(30);
  report.ExitRun();  // out of the save-me screen
  EXPECT_EQ(report.CostTime, 15);
  pass(report.OnAppPauseTime, 8);  // it never came back
  report.ExitRun();
  EXPECT_EQ(report.CostTime, 23);
  pass(report.InPauseTimeList, 50);
  report.ExitRun();  // out of the pause screen
  EXPECT_EQ(report.CostTime, 23);
}

TEST(ScreenVisits, CountEachScreenSinceTheAppCameToTheFront) {
  TestData test;
  test.EnterGame();
  SdkUiVisitManager& visits = SdkUiVisitManager::Instance();
  using Ui = SdkUiVisitType;
  for (Ui ui : {Ui::Home, Ui::None, Ui::Home, Ui::Endless_Runner}) {
    visits.SwitchUi(ui);
    test.clock.Advance(10);
  }
  visits.UpdateCurrentUiTime();
  ASSERT_EQ(visits.GetUiVisitList().size(), 2u);
  EXPECT_EQ(visits.GetReportLogUiInfo(Ui::Home)->num, 2);
  EXPECT_EQ(visits.GetReportLogUiInfo(Ui::Home)->cost_time, 20);
  EXPECT_EQ(visits.GetReportLogUiInfo(Ui::Endless_Runner)->cost_time, 10);
  EXPECT_EQ(visits.GetReportLogUiVisitTotal(), 3);
  visits.Reset();
  EXPECT_EQ(visits.GetReportLogUiVisitTotal(), 1);
  visits.SwitchUi(Ui::None);
  visits.Reset();
  EXPECT_TRUE(visits.GetUiVisitList().empty());
}

}  // namespace
}  // namespace game
