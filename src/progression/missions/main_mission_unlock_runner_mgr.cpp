#include "progression/missions/main_mission_unlock_runner_mgr.h"

#include "progression/missions/main_mission_manager.h"
#include "shell/main.h"

namespace game {

namespace {

bool Opens(int missionId, UnlockRunnerType type) {
  const auto mission = Main::Instance().mainMissionManager->GetMissionInfo(missionId);
  if (!mission) return true;
  return type == UnlockRunnerType::Null ? mission->missionType == ChapterMissionType::Reward : mission->IsDone();
}

}  // namespace

bool MainMissionUnlockRunnerMgr::CheckIsCanTrigger(Worlds world, UnlockRunnerType type) {
  for (const MainMissionUnlock& row : MainMissionUnlockMgr::List()) {
    if (row.WorldName == engine::NameOf(world) && row.UnlockType == engine::NameOf(type))
      return std::ranges::all_of(row.missionGroup, [type](int id) { return Opens(id, type); });
  }
  return true;
}

}  // namespace game
