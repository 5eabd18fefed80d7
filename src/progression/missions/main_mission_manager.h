#pragma once
#include "data/config/mission_tables.h"
#include "engine/objects/world.h"
#include "progression/enums.h"

namespace game {

ENUM(ChapterMissionType, None, Lock, Doing, Finish, Reward);  // Finish: its reward waits; Reward: that was taken

struct MainMissionInfo {
  int id = 0;
  ChapterMissionType missionType = ChapterMissionType::None;
  int curNum = 0, totalNum = 0;
};

struct MainMissionGoalState {
  MainMissionInfo* GetMainMissionById(int id) {
    for (auto& mission : missionInfos)
      if (mission.id == id) return &mission;
    return nullptr;
  }

  int MissionId = 0;
  int RunnerCurMissionid = 0;
  std::vector<MainMissionInfo> missionInfos;  // of the present chapter
};

// The main missions and their progress.
class MainMissionManager : public engine::Component {
 public:
  void Init() { engine::Unbuilt("main missions"); }
  void DebugSaveRunnerProgress() { engine::Unbuilt("main missions"); }
  const MainMission* GetMainMissionConfigById(int id) const { return MainMissionMgr::Find(id); }

  bool IsRunnerMainMissionEnabled() const { return false; }  // runs count for the present mission
  bool IsFirstMissionComplete() const { return false; }
  int GetFillAmount(int /*missionId*/) {  // made in this run
    engine::Unbuilt("main missions");
    return 0;
  }
  void SaveRunnerProgress() { engine::Unbuilt("main missions"); }
  ChapterMissionType CheckMissionState(int missionId) const {
    return missionId == CurMissionId ? ChapterMissionType::Doing : ChapterMissionType::Lock;
  }
  int IsHaveReward() const { return 0; }  // how many missions wait with theirs
  void SetRunnerOutsideProgress(GoalType, int /*total*/) { engine::Unbuilt("main missions"); }
  void OpenToken() { engine::Unbuilt("main missions"); }
  engine::Event<GoalType, int> OnGoalUpdated;  // so much more of it

  bool curRunnerIsFinish = false;  // that of the present run
  int CurMissionId = 1;
  MainMissionGoalState mainMissionGoalsState;
};

}  // namespace game
