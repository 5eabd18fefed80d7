#include "progression/missions/main_mission_global_instance.h"

#include "progression/missions/main_mission_manager.h"
#include "shell/main.h"

namespace game {

namespace {
const MainMissionGoalState& Place() { return Main::Instance().mainMissionManager->mainMissionGoalsState; }
}  // namespace

int MainMissionGlobalInstance::CurChapterIndex() const {
  int index = 0;
  while (MissionChapterMgr::List()[size_t(index)].Id != Place().ChapterId) ++index;
  return index;
}

int MainMissionGlobalInstance::CurMissionIndex() const { return Place().CurMissionIndex; }
int MainMissionGlobalInstance::CurRewardChapterIndex() const { return Place().CurRewardChapterIndex; }
int MainMissionGlobalInstance::CurMissionRewardIndex() const { return Place().CurMissionRewardIndex; }
int MainMissionGlobalInstance::RunnerCurMissionid() const { return Place().RunnerCurMissionid; }

bool MainMissionGlobalInstance::ShouldShowChapterReward() const {
  return CurMissionIndex() + 1 == int(CurChapter().missionGroup.size());
}

MainMissionGlobalInstance& Cursors() { return MainMissionGlobalInstance::Instance(); }

}  // namespace game
