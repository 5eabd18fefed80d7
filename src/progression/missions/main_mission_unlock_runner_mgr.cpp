#include "progression/missions/main_mission_unlock_runner_mgr.h"

#include "data/config/mission_tables.h"
#include "engine/objects/world.h"

namespace game {

bool MainMissionUnlockRunnerMgr::CheckIsCanTrigger(Worlds world, UnlockRunnerType type) {
  for (const MainMissionUnlock& row : MainMissionUnlockMgr::List()) {
    if (row.WorldName != engine::NameOf(world) || row.UnlockType != engine::NameOf(type)) continue;
    engine::Unbuilt("main missions that unlock a run's events");
    return type != UnlockRunnerType::Boss;  // nobody can finish one yet: what is there to play stays open
  }
  return true;
}

}  // namespace game
