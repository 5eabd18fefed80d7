// The log service reads the records by these names and columns.
#include "publisher/log_records.h"

#include "data/save/net_mgr.h"
#include "publisher/publisher_game.h"
#include "publisher/runner_report_record_manager.h"

namespace game {
namespace {

using engine::Json;
using namespace ::testing;

struct LogRecords : Test, PublisherGame {
  LogRecords() {
    EnterHub();
    RunnerReportRecordManager& run = RunnerReportRecordManager::Instance();
    run.RoundId = "round";
    run.LastHitBarrier = "crate";
    run.CostTime = 50;
    run.LastDieTime = 20;
    run.DeathCnt = 2;
    NetMgr::Instance().m_body->enterEndlessCount = 9;
    NetMgr::Instance().m_body->finishGuideStep = GuideStep::FirstRaccoon;
    NetMgr::Instance().m_body->createTime = 1767585601000;
  }
};

TEST_F(LogRecords, TextsHaveTheirValuesInOrder) {
  const std::pair<AliCloudLogBase, const char*> cases[] = {
      {AliCloudLogEndlessPlayerInfo(), "round;9;"},
      {AliCloudLogEndlessRunningInfo(), "round;9;;null;0;crate;0;crate;50;30;2;-1;"},
      {AliCloudLogGameLeveGuideInfo(0.1f, 2, -3.5f), "0;0.1;2;-3.5;"},
      {AliCloudLogGameLeveTipsInfo(), "0;0;"},
      {AliCloudLogGameLevelPass(), "0;round;2026-01-05;50;2;"},
      {AliCloudLogGameLevelPlayerInfo(), "1;1;0;1;2026/01/05/12/00/0.;500;0;[0-9]+;100;0;round;"},
      {AliCloudLogGetWeaponInfo(7), "1;1;0;1;0;500;0;[0-9]+;7;[0-9];"},
      {AliCloudLogGradeTutorialActionInfo(), "1;1;0;1;0;500;0;[0-9]+;"},
      {AliCloudLogMissionCompleteInfo(8), "1;1;0;1;0;500;0;[0-9]+;8;"},
      {AliCloudLogLoading(), "0;-?[01];[12];"},
      {AliCloudLogLoadingEndless(), "-1;"},
      {AliCloudLogLoadingGameLevel(), "0;-1;"}};
  for (const auto& [record, text] : cases) EXPECT_THAT(record.GetLogDataStr(), MatchesRegex(text));
  EXPECT_THAT(AliCloudLogLoading().GetCommonLogDataStr(true, true, true), MatchesRegex("1767585664;[0-9]+;1.0.0;"));
  EXPECT_EQ(AliCloudLogLoading().GetCommonLogDataStr(false, true, false), ";;1.0.0;");
}

TEST_F(LogRecords, ObjectsHaveTheirFieldsInOrder) {
  // A value is given where the test chose it.
  const std::pair<AliCloudLogBase, std::string> cases[] = {
      {AliCloudLogClick(AliCloudClickEvent::splash_open), "event_type=10072"},
      {AliCloudLogEndlessPlayerInfo(), "only_label=round history_times=9 world_id"},
      {AliCloudLogEndlessRunningInfo(),
       "only_label history_times stage_name block_name death_pos obstacle_name speed_grade use_time this_time "
       "death_times world_id mission_code_death"},
      {AliCloudLogEndlessEndInfo(),
       "only_label history_times stage_name block_name death_pos obstacle_name speed_grade use_time death_times "
       "coins_collect world_id mission_code_go=-1 mission_code_count=-1 mission_code_reward=-1 skin_id"},
      {AliCloudLogGameLevelStartInfo(), "only_label register_day game_level_id"},
      {AliCloudLogGameLevelPass(),
       R"(game_level_id only_label register_day use_time death_times target_state=[{"star_1":0,"star_2":0,"star_3":0}])"},
      {AliCloudLogGameLevelWhole(1, 2), R"(level_state_and_id=[{"game_level_state":1,"game_level_id":2}])"},
      {AliCloudLogGameLevelPlayerBeHit(), "game_level_id stage_name=null block_name obstacle_name speed_grade"},
      {AliCloudLimitTimeLog(LimitTime::LimitTime_2), "limit_time=10002"},
      {AliCloudLogTutorialCompleteInfo(4), "tutorials_num=4"},
      {AliCloudLogSaveme("gem"),
       "only_label payment_type=gem world_id stage_name block_name obstacle_name speed_grade use_time this_time "
       "death_times high_score current_score multiplier=1"},
      {AliCloudBuildLog(0, 1, 2, "gold", 3, 4),
       "world_id buliding_id=1 level_id=2 payment_type=gold currency_count=3 build_times=4"},
      {AliCloudBoxLog("a", "b", 1), "box_type=a get_type=b free_times=1"},
      {AliCloudOpenBoxLog("a", "b", 1, 2, 3, 4, 5),
       "box_type=a box_operate=b quicken_spend=1 reward_coin=2 reward_gem=3 reward_token=4 reward_skin=5"},
      {AliCloudSpecialStartLog(1, 2, 3),
       "only_label specialhistory_times=2 specialcomplete_times=3 special_id=1 skin_id"},
      {AliCloudSpecialDeathLog(1), "only_label stage_name block_name obstacle_name special_id=1"},
      {AliCloudSpecialReviveLog(1, "a", 2),
       "only_label stage_name block_name obstacle_name special_id=1 payment_type=a special_grade=2 death_times"},
      {AliCloudSpecialCompleteLog(1, 2), "only_label special_id=1 use_time target_state=2 death_times"},
      {AliCloudGetSpecialADLog(1, 2, 3, 4), "cd_time=2 get_times=1 specialhistory_times=3 specialcomplete_times=4"},
      {AliCloudMissionLog(1, 2), "mission_reward_code=1 mission_reward_times=2"},
      {AliCloudSkinEnter(1, "a"), "only_label is_tutorial=1 balance_skin=a"},
      {AliCloudSkinView(1, 2, 3, 4), "only_label skin_view=1 skin_available=2 balance_gem=3 balance_token=4"},
      {AliCloudSkinBuy(1, "a", 2, 3, 4, 5, 6),
       "only_label skin_buy=1 complete=a price_gem=2 price_token=3 price_special=4 balance_gem=5 balance_token=6"},
      {AliCloudCurrencyLog("a", "b", 1, 2, 3),
       "currency_type=a reason=b currency_count=1 currency_balance=2 skin_id=3"}};
  for (const auto& [record, own] : cases) {
    const std::string wanted = " role_create_time=1767585664 version_number=1.0.0 active_day " + own;
    std::string found;
    for (const auto& [name, value] : record.Fields().GetMembers()) {
      found += " " + name;
      if (wanted.find(" " + name + "=") != wanted.npos) found += "=" + value.AsText(value.Write());
    }
    EXPECT_EQ(found, wanted);
  }
}

TEST_F(LogRecords, BothFormsGoToTheLogstoreOfTheApp) {
  auto lastEnvelope = [&] { return Json::Parse(Desk().Journal().back().arguments.at(4).ToText()); };
  Sdk().ReportAliCloudEvent(AliCloudEvent::endless_start, AliCloudLogEndlessPlayerInfo());
  EXPECT_THAT(Calls("sendAliyun").back(), StartsWith("iquellin-tlog app-150 endless_start app_150 {"));
  EXPECT_EQ(lastEnvelope()["event_id"], Json(10001));
  EXPECT_EQ(lastEnvelope()["log_data"], Json("round;9;"));
  EXPECT_THAT(lastEnvelope()["event_time"].AsText(), StartsWith("2026-01-05 12:00:0"));

  Desk().AnswerAlways("getConfigKeys", Json::Parse(R"({"result": {"app_id": "199"}})"));
  Sdk().ReportAliCloudEvent2(AliCloudEvent2::Mission, AliCloudMissionLog(1, 2));
  EXPECT_THAT(Calls("sendAliyun").back(), StartsWith("dodidevo-vora-vav app-199 Mission app_199 {"));
  EXPECT_EQ(lastEnvelope()["app_id"], Json(199));
  EXPECT_EQ(lastEnvelope()["open_id"], Json("desk"));
  EXPECT_EQ(lastEnvelope()["log_data"]["mission_reward_times"], Json(2));
}

TEST_F(LogRecords, ARunsTimeLeavesOutEveryStayInTheBackground) {
  RunnerReportRecordManager& run = RunnerReportRecordManager::Instance();
  run.EnterRun();
  for (int i = 0; i < 2; ++i) {
    Running().MoveClock(10);
    Running().SetPaused(true);
    Running().MoveClock(1000);
    Running().SetPaused(false);
  }
  run.ExitRun();
  EXPECT_EQ(run.CostTime, 20);
}

}  // namespace
}  // namespace game
