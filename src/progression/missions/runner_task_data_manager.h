#pragma once
#include <array>
#include <map>
#include <span>
#include <string>

#include "data/enums.h"
#include "engine/objects/world.h"

namespace game {

class RunnerController;

// What has to be going on for a report to count. Tables name it; an empty text is None.
ENUM(TaskPostConditionType, None, DoubleCoin, Magnet, Shield, Aerobat)

// Tells whether such a condition holds in the run that is played.
class TaskPostConditionManager {
 public:
  void Init(RunnerController& run);
  bool CheckTaskPostConditionState(TaskPostConditionType condition) const;

 private:
  engine::Ref<RunnerController> run_;
};

// Counts within a run what the special event's task, or else the main mission, may ask for. Everything that makes
// progress reports here; the two owners read the totals and store what they make of them. The root owns it.
class RunnerTaskDataManager : public engine::Object {
 public:
  void SetRun(RunnerController& run);  // watches its hero and his boosts
  void Init();                         // a run begins
  void ResetAllGoal();
  void OnUpdate();  // reports seconds and distance
  void EndRun();    // later reports are ignored; the totals stay readable

  void TryToUpdateGoal(GoalType goal, int amount, const std::string& tokenId = {});
  int TryToGetActiveGoalAmmount(GoalType goal) const { return ActiveGoalAmmount[size_t(goal)]; }
  int TryToGetMainMissionGoalAmmount(std::span<const GoalType> goals, std::string_view tokenId) const;

 private:
  using Totals = std::array<int, kGoalTypeCount>;

  template <class Row>
  bool Accepts(int rowId, std::string Row::*condition);
  void RunSpecialEventsTask(GoalType goal, int amount);
  void RunMainMission(GoalType goal, int amount, const std::string& tokenId);
  void RunSeconds();
  void RunDistance();

  engine::Ref<RunnerController> run_;
  TaskPostConditionManager postConditions_;
  bool counting_ = false;
  int parsedRowId_ = -1;  // the mission or task whose condition was read last
  bool rowExists_ = false;
  TaskPostConditionType condition_ = TaskPostConditionType::None;

  Totals ActiveGoalAmmount{};  // the special event's
  Totals MainMissionGoalAmmount{};
  std::map<std::string, int, std::less<>> MainMissionTokenAmmount;
  float RefreshRunSecondsWithout = 0;   // seconds that aren't reported yet
  float RefreshRunDistanceWithout = 0;  // seconds since the last report of distance
  float unreportedWay_ = 0;             // the way since then, and what was less than a unit before
};

}  // namespace game
