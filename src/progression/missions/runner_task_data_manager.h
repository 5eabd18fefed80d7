#pragma once
#include "engine/objects/world.h"
#include "progression/enums.h"

namespace game {

// Counts within a run what missions, levels and events ask for.
class RunnerTaskDataManager : public engine::Object {
 public:
  void Init() {}  // a run begins
  void OnUpdate() {}
  void EndRun() {}
  void TryToUpdateGoal(GoalType, int /*amount*/, const std::string& /*tokenId*/ = {}) {
    engine::Unbuilt("goals within a run");
  }
};

}  // namespace game
