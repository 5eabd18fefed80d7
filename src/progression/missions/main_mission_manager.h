#pragma once
#include "data/config/mission_tables.h"
#include "engine/objects/world.h"
#include "progression/enums.h"

namespace game {

// The main missions and their progress.
class MainMissionManager : public engine::Component {
 public:
  void Init() { engine::Unbuilt("main missions"); }
  const MainMission* GetMainMissionConfigById(int id) const { return MainMissionMgr::Find(id); }

  bool IsRunnerMainMissionEnabled() const { return false; }  // runs count for the present mission
  bool IsFirstMissionComplete() const { return false; }
  engine::Event<GoalType, int> OnGoalUpdated;  // so much more of it

  bool curRunnerIsFinish = false;  // that of the present run
  int CurMissionId = 1;
};

}  // namespace game
