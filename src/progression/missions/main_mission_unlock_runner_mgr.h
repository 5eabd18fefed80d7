#pragma once
#include "engine/content/enum_names.h"
#include "runner/core/enums.h"

namespace game {

ENUM(UnlockRunnerType, Null, Boss, Portal, Special)

// Which events of a run the main missions have unlocked in a world.
struct MainMissionUnlockRunnerMgr {
  static bool CheckIsCanTrigger(Worlds world, UnlockRunnerType type);
};

}  // namespace game
