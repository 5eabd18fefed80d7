#include "progression/missions/main_mission_global_instance.h"

#include "progression/missions/main_mission_manager.h"
#include "shell/main.h"

namespace game {

namespace {
const MainMissionGoalState& Record() { return Main::Instance().mainMissionManager->mainMissionGoalsState; }
}  // namespace

int MainMissionGlobalInstance::CurChapterIndex() const {
  int index = 0;
  while (MissionChapterMgr::List()[size_t(index)].Id != Record().ChapterId) ++index;
  return index;
}

int MainMissionGlobalInstance::CurMissionIndex() const { return Record().CurMissionIndex; }
int MainMissionGlobalInstance::CurRewardChapterIndex() const { return Record().CurRewardChapterIndex; }
int MainMissionGlobalInstance::CurMissionRewardIndex() const { return Record().CurMissionRewardIndex; }
int MainMissionGlobalInstance::RunnerCurMissionid() const { return Record().RunnerCurMissionid; }

bool MainMissionGlobalInstance::ShouldShowChapterReward() const {
  return CurMissionIndex() + 1 == int(CurChapter().missionGroup.size());
}

}  // namespace game
