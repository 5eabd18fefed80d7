#pragma once
// The special event's board: a bar for each row of SpecialEventMian, with a task that is drawn at random. A finished
// bar cools down and gets a new task; an open one can be re-rolled. All times are the device's local ones.
#include <optional>
#include <string>
#include <vector>

#include "data/config/mission_tables.h"
#include "data/enums.h"
#include "engine/platform/date_time.h"

namespace game {

ENUM(EventType, None, Running, NonRunning, Special)  // every bar is Running

// One bar, as it is stored.
struct GoalState {
  int TaskId = 0, TaskbarId = 0;
  game::EventType EventType = game::EventType::Running;
  game::GoalType GoalType = game::GoalType::None;
  std::string WorldName, StageName;  // where it is run
  int BtnRefreshCount = 0;           // re-rolls so far: the row of the next one's price
  std::string RefreshTime;           // when it expires, "01/31/2026 23:59:59"
  bool IsFinish = false, IsActivity = false;
  int ResetRefreshTimeSpan = 0;  // minutes that it gets once: as its cool-down, or when it runs out on the screen
  DESCRIBE(TaskId, TaskbarId, EventType, GoalType, WorldName, StageName, BtnRefreshCount, RefreshTime, IsFinish,
           IsActivity, ResetRefreshTimeSpan)

  void SetTask(const SpecialEventMission& task);
  engine::DateTime GetRefreshTime() const;
  void SetRefreshTime(engine::DateTime time);
  void ResetRefrestTime();  // uses up those minutes, from now
  std::string ToString() const;
};

struct SpecialEventsGoalsBuffer {
  std::vector<GoalState> GoalsDatas;              // by their bar ids
  std::vector<int> SpecialEventRandomTypeBuffer;  // tasks that draw mode B has had in this round
  bool isFirstGetMission = true;                  // a bar may still hold everyone's first task
  bool IsFirstRandom = true;                      // the next draw gives that task
  // For analytics.
  int SpecialHistoryStartTimesBQ = 0;  // runs
  int SpecialCompleteTimesBQ = 0;      // runs with a star
  int SpecialAdTodayTimesBQ = 0;       // cool-downs skipped by video on the day of the last such skip
  std::string SpecialAdRefreshTime = "01/01/0001 00:00:00";
  DESCRIBE(GoalsDatas, SpecialEventRandomTypeBuffer, isFirstGetMission, IsFirstRandom, SpecialHistoryStartTimesBQ,
           SpecialCompleteTimesBQ, SpecialAdTodayTimesBQ, SpecialAdRefreshTime)
};

struct SpecialEventsDefaultConfig {
  bool ResetByFinish = false;   // finishing a task resets the count of re-rolls
  bool CommonCount = false;     // all bars share that count
  std::string RandomType;       // "A": any task; "B": none again before all have come
  bool IsPointRefresh = false;  // the counts are reset each day
  int RsetTime = 0;             // at this hour
  DESCRIBE(ResetByFinish, CommonCount, RandomType, IsPointRefresh, RsetTime)
};

class SpecialEventsGoalsData {
 public:
  static constexpr const char* PrefsActiveGoals = "SpecialEventsGoalsData.ActiveGoals";
  static constexpr const char* RefreshBtnDateTimeTag = "SEGoalsData.RefreshBtnDateTimeTag";
  static constexpr int FirstRandomSpecialEventId = 1001;

  void Init();
  void SaveToPrefs() const;   // reaches the disk with the next save of the store
  void RefreshTaskbarList();  // replaces what has expired, and fills empty places
  void UpdateRefreshBtnDateTime();

  // Bars move at every refresh: keep their ids, not these pointers.
  const std::vector<GoalState>& GetGoalStateList() const { return SEGoalsBuffer.GoalsDatas; }
  GoalState* GetGoalStateByTaskbarId(int taskbarId);
  static const SpecialEventMission* GetSpecialEventMissionById(int id) { return SpecialEventMissionMgr::Find(id); }
  static const SpecialEventMian* GetSpecialEventMianById(int id) { return SpecialEventMianMgr::Find(id); }
  static const SpecialEventRefresh* GetSpecialEventRefreshByIndex(int index);  // the last row for all later ones
  static bool GetsNewTasks(int taskbarId);  // not after its last day; an open task then stays until it expires
  static void RemoveFirstSpecialEventMissionById(int id);  // until the tables are read again, no bar gets that task
  bool IsUseCommonCount() const { return SpecialEventsDefaultcfg.CommonCount; }

  // These do nothing to a bar that has another task by now.
  void SetGoalStateFinishiByTaskId(int taskbarId, int taskId);
  void RemoveTaskbarListByTaskId(int taskbarId, int taskId);   // its countdown has run out on the screen
  void RefreshTaskbarListByTaskId(int taskbarId, int taskId);  // a new task at once
  void CheckAddBtnRefreshCountById(int taskbarId, int taskId);
  void CheckResetBtnRefreshCount();

  void SetAddSpecialHistoryStartTimesBQ();
  void SetAddSpecialCompleteTimesBQ();
  void SetAddSpecialAdTodayTimesBQ();

  // Draws a task, in place of another one if there is one; null when there is none.
  const SpecialEventMission* GetSpecialEventMissionByMode(bool isActivity, int replacedId = 0);

  SpecialEventsGoalsBuffer SEGoalsBuffer;
  SpecialEventsDefaultConfig SpecialEventsDefaultcfg;

 private:
  GoalState* Find(int taskbarId, int taskId);
  std::optional<GoalState> Remove(const GoalState* bar);
  void RefreshTaskbar(const SpecialEventMian& row, engine::DateTime now);

  engine::DateTime RefreshBtnDateTime;  // the next daily reset
};

}  // namespace game
