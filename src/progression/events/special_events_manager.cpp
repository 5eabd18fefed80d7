#include "progression/events/special_events_manager.h"

#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/missions/runner_task_data_manager.h"
#include "publisher/log_records.h"
#include "publisher/sdk_center_manager.h"
#include "runner/core/rz_game_manager.h"
#include "shell/main.h"

namespace game {

CLASS(SpecialEventsManager);

void SpecialEventsManager::Init() {
  goalsData.Init();
  rewardData.Init();
}

void SpecialEventsManager::SaveToPrefs() { GameDataManager::SaveAll(); }

// --- the board ---

bool SpecialEventsManager::IsHaveCanFinishTask() const {
  return std::ranges::any_of(goalsData.GetGoalStateList(), [](const GoalState& bar) {
    return !bar.IsFinish && SpecialEventMissionMgr::Find(bar.TaskId) && SpecialEventMianMgr::Find(bar.TaskbarId);
  });
}

const GoalState* SpecialEventsManager::GetMinRefreshTimeGoalState() const {
  const GoalState* first = nullptr;
  for (const GoalState& bar : goalsData.GetGoalStateList()) {
    const bool coolsDown = bar.IsFinish && !bar.IsActivity && SpecialEventsGoalsData::GetsNewTasks(bar.TaskbarId);
    if (coolsDown && (!first || bar.GetRefreshTime() < first->GetRefreshTime())) first = &bar;
  }
  return first;
}

SpecialEventRefreshType SpecialEventsManager::GetSpecialEventRefreshType(int taskbarId) {
  const GoalState* bar = goalsData.GetGoalStateByTaskbarId(taskbarId);
  const SpecialEventRefresh* price = bar ? goalsData.GetSpecialEventRefreshByIndex(bar->BtnRefreshCount) : nullptr;
  if (!price || price->Refresh == "free") return SpecialEventRefreshType::Free;
  return price->Refresh == "video" ? SpecialEventRefreshType::Video : SpecialEventRefreshType::CurrencyType;
}

std::optional<ItemType> SpecialEventsManager::TryPayRefresh(int taskbarId) {
  if (GetSpecialEventRefreshType(taskbarId) != SpecialEventRefreshType::CurrencyType) return std::nullopt;
  const SpecialEventRefresh& price =
      *goalsData.GetSpecialEventRefreshByIndex(goalsData.GetGoalStateByTaskbarId(taskbarId)->BtnRefreshCount);
  const ItemType currency = RZItemMgr::GetCurrencyByString(price.CurrencyType);
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  if (items.GetCurrency(currency) < price.CurrencyNum) return currency;
  items.SubCurrency(currency, price.CurrencyNum, GameItemChangedReason::SpecialEvent);
  return std::nullopt;
}

void SpecialEventsManager::Reroll(int taskbarId, int taskId) {
  goalsData.CheckAddBtnRefreshCountById(taskbarId, taskId);
  goalsData.RefreshTaskbarListByTaskId(taskbarId, taskId);
  SaveToPrefs();
}

void SpecialEventsManager::SkipCoolDown(const GoalState& bar) {
  const int secondsLeft = int((bar.GetRefreshTime() - engine::DateTime::Now()).TotalSeconds());
  goalsData.SetAddSpecialAdTodayTimesBQ();
  goalsData.RefreshTaskbarListByTaskId(bar.TaskbarId, bar.TaskId);
  SaveToPrefs();
  const SpecialEventsGoalsBuffer& counts = goalsData.SEGoalsBuffer;
  SdkCenterManager::Instance().ReportAliCloudEvent2(
      AliCloudEvent2::GetSpecial_AD,
      AliCloudGetSpecialADLog(counts.SpecialAdTodayTimesBQ, secondsLeft, counts.SpecialHistoryStartTimesBQ,
                              counts.SpecialCompleteTimesBQ));
}

// --- a run ---

void SpecialEventsManager::BeginRun(GoalState bar) {
  // Newer tables may have changed the task since it was drawn.
  if (const SpecialEventMission* task = SpecialEventMissionMgr::Find(bar.TaskId)) bar.SetTask(*task);
  goalsData.SetAddSpecialHistoryStartTimesBQ();
  const SpecialEventsGoalsBuffer& counts = goalsData.SEGoalsBuffer;
  Main::Instance().RZGameMgr->ChooseRun(RunnerType::None);
  SdkCenterManager::Instance().ReportAliCloudEvent2(
      AliCloudEvent2::Special_Start,
      AliCloudSpecialStartLog(bar.TaskId, counts.SpecialHistoryStartTimesBQ, counts.SpecialCompleteTimesBQ));
  CurrencyGoalState = std::move(bar);
}

void SpecialEventsManager::FinishRun() {
  if (!CurrencyGoalState) return;
  if (CheckIsFinishByCurStage()) {
    // First: the app may end before he has opened them. A fourth star of an earlier run still waits for that.
    rewardData.SetStarsToOpen(rewardData.SERewardBuffer.StarsToOpen + m_CurStage);
    goalsData.SetGoalStateFinishiByTaskId(CurrencyGoalState->TaskbarId, CurrencyGoalState->TaskId);
    goalsData.SetAddSpecialCompleteTimesBQ();
    Main::Instance().mainMissionManager->UpdateSpecialEventStar(m_CurStage);
    SaveToPrefs();
  }
  SdkCenterManager::Instance().ReportAliCloudEvent2(AliCloudEvent2::Special_Complete,
                                                    AliCloudSpecialCompleteLog(CurrencyGoalState->TaskId, m_CurStage));
}

bool SpecialEventsManager::IsRunnerSpecialEventEndless() const {
  const SpecialEventMission* task = IsPlayerInSpecialEventRunner ? CurrentTask() : nullptr;
  return task && task->Endless;
}

bool SpecialEventsManager::HasAllStars() const {
  const SpecialEventMission* task = CurrentTask();
  return task && m_CurStage >= std::ssize(task->StarTarget);
}

// --- targets ---

const SpecialEventMission* SpecialEventsManager::CurrentTask() const {
  return CurrencyGoalState ? SpecialEventMissionMgr::Find(CurrencyGoalState->TaskId) : nullptr;
}

int SpecialEventsManager::RunCount() const {
  if (!CurrencyGoalState) return 0;
  return Main::Instance().runnerTaskDataManager->TryToGetActiveGoalAmmount(CurrencyGoalState->GoalType);
}

// Each target comes on top of those before it.
int SpecialEventsManager::CountAtTarget(const SpecialEventMission& task, int index) {
  int count = 0;
  for (int i = 0; i <= index && i < std::ssize(task.StarTarget); ++i) count += task.StarTarget[size_t(i)];
  return count;
}

int SpecialEventsManager::GetSpecialEventStage() const {
  const SpecialEventMission* task = CurrentTask();
  int stage = 0;
  while (task && stage < std::ssize(task->StarTarget) && RunCount() >= CountAtTarget(*task, stage)) ++stage;
  return stage;
}

int SpecialEventsManager::CurrentTargetIndex() const {
  const SpecialEventMission* task = CurrentTask();
  return task ? std::max(std::min(m_CurStage, int(task->StarTarget.size()) - 1), 0) : 0;
}

float SpecialEventsManager::GetFillAmount(int index) const {
  if (!CurrencyGoalState) return 0;
  const SpecialEventMission* task = CurrentTask();
  if (!task || index >= std::ssize(task->StarTarget) || task->StarTarget[size_t(index)] <= 0) return 1;
  return float(RunCount() - CountAtTarget(*task, index - 1)) / float(task->StarTarget[size_t(index)]);
}

int SpecialEventsManager::GetAmmountByState(int index) const {
  const SpecialEventMission* task = CurrentTask();
  if (!task) return std::max(RunCount(), 0);
  const int missing = CountAtTarget(*task, index) - RunCount();
  return std::max(index < std::ssize(task->StarTarget) ? missing : -missing, 0);
}

int SpecialEventsManager::GetActiveGoalAmmountByState(int index) const {
  const SpecialEventMission* task = CurrentTask();
  return task ? CountAtTarget(*task, index) : 0;
}

std::string SpecialEventsManager::GetTextFormat(std::string_view description) {
  constexpr size_t kTagLength = std::string_view("<color=#E73911>").size();
  const size_t tag = description.find("<color=#");
  const size_t end = tag == description.npos ? tag : description.find("</color>", tag + kTagLength);
  if (end == description.npos) return "{0}";
  return std::string(description.substr(tag + kTagLength, end - tag - kTagLength));
}

SpecialEventsManager& SpecialEvents() { return *Main::Instance().specialEventsManager; }

}  // namespace game
