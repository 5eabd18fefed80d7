#include "progression/missions/runner_task_data_manager.h"

#include "engine/objects/time.h"
#include "foundation/logging/bl_log.h"
#include "progression/events/special_events_manager.h"
#include "progression/missions/main_mission_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/main.h"

namespace game {

namespace {

constexpr double kDistanceInterval = 0.2;  // seconds

TaskPostConditionType ParseCondition(const std::string& name) {
  if (name.empty()) return TaskPostConditionType::None;
  const auto condition = engine::EnumValue<TaskPostConditionType>(name);
  if (!condition) BlLog::ErrorT("RunnerTaskDataManager", "there is no condition {0}; everything counts", name);
  return condition.value_or(TaskPostConditionType::None);
}

}  // namespace

void TaskPostConditionManager::Init(RunnerController& run) { run_ = run; }

bool TaskPostConditionManager::CheckTaskPostConditionState(TaskPostConditionType condition) const {
  switch (condition) {
    case TaskPostConditionType::DoubleCoin:
      return run_ && run_->pickUpsController->DoubleCoinsOn;
    case TaskPostConditionType::Magnet:
      return run_ && run_->pickUpsController->MagnetInProgress;
    case TaskPostConditionType::Shield:
      return run_ && run_->pickUpsController->ShieldInProgress;
    case TaskPostConditionType::Aerobat:
      return run_ && run_->characterPathKinematics->IsKiting();
    default:
      return true;
  }
}

void RunnerTaskDataManager::SetRun(RunnerController& run) {
  run_ = run;
  postConditions_.Init(run);
}

void RunnerTaskDataManager::Init() {
  ResetAllGoal();
  counting_ = true;
}

void RunnerTaskDataManager::ResetAllGoal() {
  parsedRowId_ = -1;
  RefreshRunSecondsWithout = RefreshRunDistanceWithout = unreportedWay_ = 0;
  ActiveGoalAmmount.fill(0);
  MainMissionGoalAmmount.fill(0);
  for (auto& [token, count] : MainMissionTokenAmmount) count = 0;
}

void RunnerTaskDataManager::EndRun() { counting_ = false; }

void RunnerTaskDataManager::OnUpdate() {
  RunSeconds();
  RunDistance();
}

void RunnerTaskDataManager::RunSeconds() {
  RefreshRunSecondsWithout += engine::Time::Delta();
  if (RefreshRunSecondsWithout < 1) return;
  RefreshRunSecondsWithout -= 1;
  TryToUpdateGoal(GoalType::RunSeconds, 1);
}

// Reports also come while he stands or has fallen, for the special event ends at the first one after its last star.
void RunnerTaskDataManager::RunDistance() {
  if (!run_) return;
  const CharacterPathKinematics& hero = *run_->characterPathKinematics;
  if (hero.CanMove && !hero.GameOver) unreportedWay_ += engine::Time::Delta() * hero.CurrentSpeed;
  RefreshRunDistanceWithout += engine::Time::Delta();
  if (double(RefreshRunDistanceWithout) < kDistanceInterval) return;
  RefreshRunDistanceWithout = 0;
  const int units = int(unreportedWay_);
  unreportedWay_ -= float(units);
  TryToUpdateGoal(GoalType::RunDistance, units);
}

// Every coin comes through here, so a row is looked up and its condition parsed only when it is another one.
template <class Row>
bool RunnerTaskDataManager::Accepts(int rowId, std::string Row::*condition) {
  if (std::exchange(parsedRowId_, rowId) != rowId) {
    const Row* row = Table<Row>::Find(rowId);
    rowExists_ = row != nullptr;
    if (row) condition_ = ParseCondition(row->*condition);
  }
  return rowExists_ && postConditions_.CheckTaskPostConditionState(condition_);
}

void RunnerTaskDataManager::TryToUpdateGoal(GoalType goal, int amount, const std::string& tokenId) {
  if (!counting_) return;
  const Main& root = Main::Instance();
  if (const SpecialEventsManager& events = *root.specialEventsManager; events.IsPlayerInSpecialEventRunner) {
    if (events.CurrencyGoalState && Accepts(events.CurrencyGoalState->TaskId, &SpecialEventMission::PostCondition))
      RunSpecialEventsTask(goal, amount);
  } else if (const MainMissionManager& missions = *root.mainMissionManager; missions.IsRunnerMainMissionEnabled()) {
    if (Accepts(missions.mainMissionGoalsState.MissionId, &MainMission::condition))
      RunMainMission(goal, amount, tokenId);
  }
}

void RunnerTaskDataManager::RunSpecialEventsTask(GoalType goal, int amount) {
  const int total = ActiveGoalAmmount[size_t(goal)] += amount;
  Main::Instance().specialEventsManager->OnGoalUpdated(goal, total);
}

void RunnerTaskDataManager::RunMainMission(GoalType goal, int amount, const std::string& tokenId) {
  int& total = tokenId.empty() ? MainMissionGoalAmmount[size_t(goal)] : MainMissionTokenAmmount[tokenId];
  total += amount;
  Main::Instance().mainMissionManager->OnGoalUpdated(goal, total);
}

int RunnerTaskDataManager::TryToGetMainMissionGoalAmmount(std::span<const GoalType> goals,
                                                          std::string_view tokenId) const {
  int sum = 0;
  for (GoalType goal : goals) {
    if (goal != GoalType::Token)
      sum += MainMissionGoalAmmount[size_t(goal)];
    else if (const auto token = MainMissionTokenAmmount.find(tokenId); token != MainMissionTokenAmmount.end())
      sum += token->second;
  }
  return sum;
}

}  // namespace game
