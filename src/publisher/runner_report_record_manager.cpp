#include "publisher/runner_report_record_manager.h"

#include <algorithm>

#include "data/save/net_mgr.h"
#include "data/save/rz_time_date_mgr.h"
#include "engine/text/format.h"
#include "runner/core/runner_state_data.h"
#include "shell/player_data.h"

namespace game {

namespace {

int Now() { return RZTimeDateMgr::GetNowTimeSpan(false); }

std::string DayOf(int64_t unixSeconds) {
  const engine::DateTime day = RZTimeDateMgr::GetTimeDateByStamp(unixSeconds);
  return engine::Format("{0:D4}-{1:D2}-{2:D2}", day.Year(), day.Month(), day.Day());
}

using Break = std::pair<int, int>;  // from, to

void Add(std::vector<Break>& breaks, const std::vector<int>& starts, const std::vector<int>& ends) {
  for (size_t i = 0; i < starts.size(); ++i) breaks.emplace_back(starts[i], ends[i]);
}

// A break may begin or end within another one: the background opens the pause screen.
int SecondsIn(std::vector<Break> breaks) {
  std::ranges::sort(breaks);
  int seconds = 0;
  int counted = 0;  // up to this moment
  for (const auto& [from, to] : breaks) {
    seconds += std::max(to - std::max(from, counted), 0);
    counted = std::max(counted, to);
  }
  return seconds;
}

}  // namespace

// --- the run ---

void RunnerReportRecordManager::InitRoundId() {
  RoundId = NetMgr::Instance().GetUniquenessUUID() + std::to_string(RZTimeDateMgr::GetNowTimeSpan(true));
}

RunnerStateData* RunnerReportRecordManager::GetRunnerStateData() const { return m_RunnerStateData.Get(); }
void RunnerReportRecordManager::SetRunnerStateData(RunnerStateData* run) { m_RunnerStateData = run; }

void RunnerReportRecordManager::EnterRun() {
  Reset();
  m_RunStartTime = Now();
}

void RunnerReportRecordManager::ExitRun() {
  if (InReliveTime > OutReliveTime) OutReliveTime = Now();  // the run ends out of the save-me screen
  UpdateCostTime();
}

void RunnerReportRecordManager::UpdateCostTime() {
  std::vector<Break> breaks{{InReliveTime, OutReliveTime}};
  if (OnAppPauseTime.size() == OnAppResumeTime.size()) Add(breaks, OnAppPauseTime, OnAppResumeTime);
  std::vector<int> closed = OutPauseTimeList;
  closed.resize(InPauseTimeList.size(), Now());  // the run may end out of the pause screen
  Add(breaks, InPauseTimeList, closed);
  CostTime = Now() - m_RunStartTime - SecondsIn(std::move(breaks));
}

// --- the player ---

std::string RunnerReportRecordManager::RegisterDay() const { return DayOf(Record().createTime / 1000); }
std::string RunnerReportRecordManager::NowDay() const { return DayOf(RZTimeDateMgr::GetNowTimeSpan(true)); }
int RunnerReportRecordManager::ActivityDay() const { return Record().activityDay; }
int RunnerReportRecordManager::EnterLevelCount() const { return Record().enterLevelCount; }
int RunnerReportRecordManager::EnterEndlessCount() const { return Record().enterEndlessCount; }

// --- what the run's own record says ---

std::string RunnerReportRecordManager::CurrentStage() const {
  if (!m_RunnerStateData || !m_RunnerStateData->StartStage) return "null";
  const RunnerStateData& run = *m_RunnerStateData;
  return run.IsBossFightActive && run.BossStage ? run.BossStage->Name() : run.StartStage->Name();
}

std::string RunnerReportRecordManager::CurrentBlock() const {
  return m_RunnerStateData && !m_RunnerStateData->CurrentBlockId.empty() ? m_RunnerStateData->CurrentBlockId : "null";
}

int RunnerReportRecordManager::Score() const { return m_RunnerStateData ? int(m_RunnerStateData->Score) : 0; }
int RunnerReportRecordManager::RaccoonCnt() const {
  return m_RunnerStateData ? m_RunnerStateData->RaccoonsHit - m_RunnerStateData->KillEliteCnt : 0;
}
int RunnerReportRecordManager::EliteCnt() const { return m_RunnerStateData ? m_RunnerStateData->KillEliteCnt : 0; }
int RunnerReportRecordManager::BossCnt() const { return m_RunnerStateData ? m_RunnerStateData->killBossCnt : 0; }
int RunnerReportRecordManager::CurrentSpeed() const { return m_RunnerStateData ? m_RunnerStateData->CurrentSpeed : 0; }
int RunnerReportRecordManager::GoldCollectNumber() const {
  return m_RunnerStateData ? m_RunnerStateData->GoldBarsCollected : 0;
}

}  // namespace game
