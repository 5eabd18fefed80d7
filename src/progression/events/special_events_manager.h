#pragma once
// The special event: a board of tasks, each played in a run of its own. A task has three targets, and each target that
// the run reaches is a star that pays one reward. A component of the root.
#include "engine/objects/world.h"
#include "progression/events/special_events_goals_data.h"
#include "progression/events/special_events_reward_data.h"

namespace game {

ENUM(SpecialEventRefreshType, Free, Video, CurrencyType)  // how a re-roll is paid

class SpecialEventsManager : public engine::Component {
 public:
  void Init();  // with the record loaded
  void OnUpdate() { goalsData.UpdateRefreshBtnDateTime(); }
  void SaveToPrefs();  // on the disk when it returns

  // --- the board ---
  bool IsHaveCanFinishTask() const;
  const GoalState* GetMinRefreshTimeGoalState() const;  // the finished bar that is refilled first, or null
  SpecialEventRefreshType GetSpecialEventRefreshType(int taskbarId);
  // Takes the price of the bar's next re-roll, if it has one in a currency. When he can't pay: that currency.
  std::optional<ItemType> TryPayRefresh(int taskbarId);
  void Reroll(int taskbarId, int taskId);   // it is paid for
  void SkipCoolDown(const GoalState& bar);  // for a video

  // --- a run ---
  void BeginRun(GoalState bar);  // the next run is this bar's
  void FinishRun();              // it is over: a star finishes the bar, and may finish a main mission
  bool IsRunnerSpecialEventEndless() const;
  void TryOnGoalFinished(GoalType goal, EventType type) { OnGoalFinished(goal, type); }
  bool CheckIsFinishByCurStage() const { return m_CurStage > 0; }
  bool HasAllStars() const;
  SpecialEventsRewardItemInfo GetSpecialEventRewardItemId() { return rewardData.GetSpecialEventRewardItemId(); }

  // --- the targets of the bar that is played; an index names one of them ---
  const SpecialEventMission* CurrentTask() const;    // null without a bar or its row
  int GetSpecialEventStage() const;                  // how many the run's count has reached
  int CurrentTargetIndex() const;                    // of the next star; of the last one when all are won
  float GetFillAmount(int index) const;              // 0 at the target before it, 1 at it; not kept within these
  int GetAmmountByState(int index) const;            // what is missing; past the last target, what is over
  int GetActiveGoalAmmountByState(int index) const;  // the count at which it is reached
  static int CountAtTarget(const SpecialEventMission& task, int index);
  static std::string GetTextFormat(std::string_view description);  // its coloured part, or "{0}"

  SpecialEventsGoalsData goalsData;
  SpecialEventsRewardData rewardData;
  engine::Event<GoalType, EventType> OnGoalFinished;  // once in a run, at its last star
  engine::Event<GoalType, int> OnGoalUpdated;         // with the run's new total

  bool IsPlayerInSpecialEventRunner = false;   // the run that is prepared or played is one of the event
  std::optional<GoalState> CurrencyGoalState;  // the bar of that run; it stays for a retry
  int m_CurStage = 0;                          // its stars

 private:
  int RunCount() const;
};

SpecialEventsManager& SpecialEvents();

}  // namespace game
