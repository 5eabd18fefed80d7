#pragma once
#include <optional>
#include <string>

#include "engine/objects/world.h"
#include "engine/platform/date_time.h"
#include "progression/enums.h"

namespace game {

struct SpecialEventGoalState {
  int TaskId = 0;
  std::string WorldName, StageName;  // where it is run
  game::GoalType GoalType = game::GoalType::None;

  engine::DateTime GetRefreshTime() const { return {}; }  // when a finished task is replaced
};

// The special event's tasks and rewards.
class SpecialEventsManager : public engine::Component {
 public:
  void Init() { engine::Unbuilt("special events"); }
  void OnUpdate() {}
  void SaveToPrefs() { engine::Unbuilt("special events"); }
  bool IsHaveCanFinishTask() const { return false; }
  const SpecialEventGoalState* GetMinRefreshTimeGoalState() const { return nullptr; }  // the next to be replaced

  engine::Event<GoalType, int> OnGoalUpdated;  // so much more of it

  bool IsPlayerInSpecialEventRunner = false;  // the run is one of the event
  bool IsRunnerSpecialEventEndless = false;
  std::optional<SpecialEventGoalState> CurrencyGoalState;  // the present goal
};

}  // namespace game
