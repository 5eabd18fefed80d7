#include "progression/events/special_events_goals_data.h"

#include "data/config/text_tables.h"
#include "engine/geometry/random.h"
#include "engine/platform/log.h"
#include "engine/text/format.h"
#include "foundation/prefs/stored_time.h"
#include "progression/stored_record.h"

namespace game {

using engine::DateTime;

namespace {

constexpr const char* kDateForm = "MM/dd/yyyy HH:mm:ss";
constexpr double kMinute = 60, kHour = 3600;  // seconds

std::string TextOf(DateTime time) { return engine::FormatValue(time, kDateForm); }

// The earliest time for a text that is none.
DateTime TimeOf(std::string_view text) {
  DateTime time;
  return engine::ParseDate(text, kDateForm, time) ? time : DateTime();
}

// Nothing when its begin or end is no date.
std::optional<bool> IsOpen(const SpecialEventMian& row, DateTime now) {
  DateTime begin, end;
  if (!engine::ParseDate(row.BeginTime, begin) || !engine::ParseDate(row.EndTime, end)) return std::nullopt;
  return now >= begin && now < end;
}

DateTime ExpiryOf(const SpecialEventMian& row, DateTime now) {
  if (row.IsActivity) return {};
  if (row.RefreshMode == "distance") return now.AddSeconds(row.RefreshTime * kMinute);
  if (row.RefreshMode != "point") return {};
  const DateTime today = now.Date().AddSeconds(row.RefreshTime * kMinute);
  return now >= today ? today.AddDays(1) : today;
}

GoalType GetGoalTypeByString(const std::string& name) {
  const GoalType goal = engine::EnumValue<GoalType>(name).value_or(GoalType::None);
  if (goal == GoalType::None) engine::LogError("配置异常任务类型为null:" + name);
  return goal;
}

bool IsSound(const SpecialEventsGoalsBuffer& board) {
  return std::ranges::all_of(board.GoalsDatas, [](const GoalState& bar) {
    DateTime time;
    return size_t(bar.GoalType) < kGoalTypeCount && bar.EventType == EventType::Running &&
           (bar.RefreshTime.empty() || engine::ParseDate(bar.RefreshTime, kDateForm, time));
  });
}

}  // namespace

void GoalState::SetTask(const SpecialEventMission& task) {
  TaskId = task.Id;
  GoalType = GetGoalTypeByString(task.Type);
  WorldName = task.WorldName;
  StageName = task.StateName;
  IsActivity = task.IsActivity;
}

DateTime GoalState::GetRefreshTime() const { return TimeOf(RefreshTime); }
void GoalState::SetRefreshTime(DateTime time) { RefreshTime = TextOf(time); }
std::string GoalState::ToString() const { return engine::RecordText(*this); }

void GoalState::ResetRefrestTime() {
  if (ResetRefreshTimeSpan != 0)
    SetRefreshTime(DateTime::Now().AddSeconds(std::exchange(ResetRefreshTimeSpan, 0) * kMinute));
}

void SpecialEventsGoalsData::Init() {
  if (!LoadStoredRecord(PrefsActiveGoals, SEGoalsBuffer, IsSound)) SEGoalsBuffer = {};
  RefreshBtnDateTime = LoadTime(RefreshBtnDateTimeTag);
  RefreshTaskbarList();
}

void SpecialEventsGoalsData::SaveToPrefs() const {
  UserPrefs::SetString(PrefsActiveGoals, engine::RecordText(SEGoalsBuffer));
  UserPrefs::SaveDelayed();
}

// --- bars ---

GoalState* SpecialEventsGoalsData::GetGoalStateByTaskbarId(int taskbarId) {
  const auto found = std::ranges::find(SEGoalsBuffer.GoalsDatas, taskbarId, &GoalState::TaskbarId);
  return found == SEGoalsBuffer.GoalsDatas.end() ? nullptr : &*found;
}

bool SpecialEventsGoalsData::GetsNewTasks(int taskbarId) {
  const SpecialEventMian* row = GetSpecialEventMianById(taskbarId);
  return row && IsOpen(*row, DateTime::Now()).value_or(false);
}

GoalState* SpecialEventsGoalsData::Find(int taskbarId, int taskId) {
  GoalState* bar = GetGoalStateByTaskbarId(taskbarId);
  return bar && bar->TaskId == taskId ? bar : nullptr;
}

std::optional<GoalState> SpecialEventsGoalsData::Remove(const GoalState* bar) {
  if (!bar) return std::nullopt;
  GoalState removed = *bar;
  std::vector<GoalState>& bars = SEGoalsBuffer.GoalsDatas;
  bars.erase(bars.begin() + (bar - bars.data()));
  return removed;
}

void SpecialEventsGoalsData::RefreshTaskbarList() {
  ReadConfigText("SpecialEvents", DefaultConfigMgr::Get().SpecialEvents, SpecialEventsDefaultcfg);
  const DateTime now = DateTime::Now();
  for (const SpecialEventMian& row : SpecialEventMianMgr::List()) RefreshTaskbar(row, now);
  std::ranges::sort(SEGoalsBuffer.GoalsDatas, {}, &GoalState::TaskbarId);
  SaveToPrefs();
}

void SpecialEventsGoalsData::RefreshTaskbar(const SpecialEventMian& row, DateTime now) {
  GoalState* present = GetGoalStateByTaskbarId(row.Id);
  if (present) {
    const bool coolsDown = present->ResetRefreshTimeSpan == 0 && row.ExtraCD > 0;
    DateTime end = present->GetRefreshTime();
    if (KeepWait(end, coolsDown ? now.AddSeconds(row.ExtraCD * kMinute) : ExpiryOf(row, now)))
      present->SetRefreshTime(end);
  }
  if (present && now < present->GetRefreshTime()) return;
  const std::optional<GoalState> old = Remove(present);
  const std::optional<bool> isOpen = IsOpen(row, now);
  if (!isOpen) BlLog::ErrorT("SpecialEvents", "the bar {0} has no dates for its begin and end", row.Id);
  if (!isOpen.value_or(false)) return;
  const bool keepsTask = old && !row.IsAutoRefresh && !old->IsFinish;
  const SpecialEventMission* task = keepsTask ? GetSpecialEventMissionById(old->TaskId)
                                              : GetSpecialEventMissionByMode(row.IsActivity, old ? old->TaskId : 0);
  if (!task || (task->Id == FirstRandomSpecialEventId && !SEGoalsBuffer.isFirstGetMission)) return;
  GoalState& bar = SEGoalsBuffer.GoalsDatas.emplace_back();
  bar.SetTask(*task);
  bar.TaskbarId = row.Id;
  bar.BtnRefreshCount = old ? old->BtnRefreshCount : 0;
  bar.SetRefreshTime(ExpiryOf(row, now));
  bar.IsFinish = old && old->IsActivity && old->IsFinish && !row.ActivityIsLood &&
                 GetSpecialEventMissionById(old->TaskId);  // else it is another event
  bar.ResetRefreshTimeSpan = row.ExtraCD;
}

void SpecialEventsGoalsData::RemoveFirstSpecialEventMissionById(int id) {
  SpecialEventMission* task = SpecialEventMissionMgr::Find(id);
  if (!task) return;
  TableData& table = *SpecialEventMissionMgr::m_ins;
  table.Dic_Datas.erase(id);
  std::erase(table.List_Datas, task);
}

const SpecialEventMission* SpecialEventsGoalsData::GetSpecialEventMissionByMode(bool isActivity, int replacedId) {
  const std::string& mode = SpecialEventsDefaultcfg.RandomType;
  if (mode != "A" && mode != "B") {
    engine::LogError("配置异常RandomType:" + mode);
    return nullptr;
  }
  if (std::exchange(SEGoalsBuffer.IsFirstRandom, false))
    if (const SpecialEventMission* first = GetSpecialEventMissionById(FirstRandomSpecialEventId)) return first;

  const bool inRounds = mode == "B";  // rounds leave out the first task
  std::vector<const SpecialEventMission*> candidates;
  for (const SpecialEventMission& task : SpecialEventMissionMgr::List())
    if (task.IsActivity == isActivity && !(inRounds && task.Id == FirstRandomSpecialEventId))
      candidates.push_back(&task);
  std::vector<int>& drawn = SEGoalsBuffer.SpecialEventRandomTypeBuffer;
  if (inRounds) {
    const auto isDrawn = [&](auto* task) { return std::ranges::find(drawn, task->Id) != drawn.end(); };
    if (std::ranges::all_of(candidates, isDrawn)) {
      for (const SpecialEventMission* task : candidates) std::erase(drawn, task->Id);
      // The next round begins without what he has before him, unless that leaves next to nothing.
      const std::vector<GoalState>& bars = SEGoalsBuffer.GoalsDatas;
      size_t places = 0;
      for (const SpecialEventMian& bar : SpecialEventMianMgr::List()) places += bar.IsActivity == isActivity;
      if (candidates.size() > places + 1)
        for (const SpecialEventMission* task : candidates)
          if (task->Id == replacedId || std::ranges::find(bars, task->Id, &GoalState::TaskId) != bars.end())
            drawn.push_back(task->Id);
    }
    std::erase_if(candidates, isDrawn);
  }
  if (candidates.empty()) return nullptr;
  const SpecialEventMission* task = candidates[size_t(engine::Random::Shared().Range(0, int(candidates.size())))];
  if (inRounds) drawn.push_back(task->Id);
  return task;
}

void SpecialEventsGoalsData::SetGoalStateFinishiByTaskId(int taskbarId, int taskId) {
  if (GoalState* bar = Find(taskbarId, taskId)) {
    bar->IsFinish = true;
    bar->ResetRefrestTime();
    if (SpecialEventsDefaultcfg.ResetByFinish) {
      bar->BtnRefreshCount = 0;
      if (IsUseCommonCount()) CheckResetBtnRefreshCount();
    }
  }
  RefreshTaskbarList();
}

void SpecialEventsGoalsData::RemoveTaskbarListByTaskId(int taskbarId, int taskId) {
  GoalState* bar = Find(taskbarId, taskId);
  if (bar && bar->ResetRefreshTimeSpan != 0) return bar->ResetRefrestTime();
  if (bar) bar->SetRefreshTime({});  // the refresh replaces it, and carries its count over
  SEGoalsBuffer.isFirstGetMission = false;
  RefreshTaskbarList();
}

void SpecialEventsGoalsData::RefreshTaskbarListByTaskId(int taskbarId, int taskId) {
  // A finished one that has run out gets another task, and hands its count on. Where none comes any more, for a video
  // may take him past the last day, he keeps the one that he has.
  if (GoalState* bar = Find(taskbarId, taskId); bar && GetsNewTasks(taskbarId)) {
    bar->IsFinish = true;
    bar->IsActivity = false;
    bar->SetRefreshTime({});
  }
  RefreshTaskbarList();
}

// --- re-rolls ---

const SpecialEventRefresh* SpecialEventsGoalsData::GetSpecialEventRefreshByIndex(int index) {
  const auto prices = SpecialEventRefreshMgr::List();
  return prices.empty() ? nullptr : &prices[std::min(size_t(index), prices.size() - 1)];
}

void SpecialEventsGoalsData::CheckAddBtnRefreshCountById(int taskbarId, int taskId) {
  const GoalState* rolled = Find(taskbarId, taskId);
  for (GoalState& bar : SEGoalsBuffer.GoalsDatas)
    if (IsUseCommonCount() || &bar == rolled) ++bar.BtnRefreshCount;
}

void SpecialEventsGoalsData::CheckResetBtnRefreshCount() {
  for (GoalState& bar : SEGoalsBuffer.GoalsDatas) bar.BtnRefreshCount = 0;
}

void SpecialEventsGoalsData::UpdateRefreshBtnDateTime() {
  if (!SpecialEventsDefaultcfg.IsPointRefresh) return;
  const DateTime now = DateTime::Now();
  const DateTime today = now.Date().AddSeconds(SpecialEventsDefaultcfg.RsetTime * kHour);
  const DateTime tomorrow = today.AddDays(1);
  if (RefreshBtnDateTime > tomorrow)  // a clock that was ahead has set it
    KeepWait(RefreshBtnDateTimeTag, RefreshBtnDateTime, now < today ? today : tomorrow);
  if (now < RefreshBtnDateTime) return;
  RefreshBtnDateTime = tomorrow;
  StoreTime(RefreshBtnDateTimeTag, tomorrow);
  CheckResetBtnRefreshCount();
  SaveToPrefs();  // with the new moment, or a restart would bring the old prices back
}

// --- for analytics ---

void SpecialEventsGoalsData::SetAddSpecialHistoryStartTimesBQ() {
  ++SEGoalsBuffer.SpecialHistoryStartTimesBQ;
  SaveToPrefs();
}

void SpecialEventsGoalsData::SetAddSpecialCompleteTimesBQ() {
  ++SEGoalsBuffer.SpecialCompleteTimesBQ;
  SaveToPrefs();
}

void SpecialEventsGoalsData::SetAddSpecialAdTodayTimesBQ() {
  const DateTime now = DateTime::Now();
  if (TimeOf(SEGoalsBuffer.SpecialAdRefreshTime).Date() != now.Date()) SEGoalsBuffer.SpecialAdTodayTimesBQ = 0;
  SEGoalsBuffer.SpecialAdRefreshTime = TextOf(now);
  ++SEGoalsBuffer.SpecialAdTodayTimesBQ;
}

}  // namespace game
