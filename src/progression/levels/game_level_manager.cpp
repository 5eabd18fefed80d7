#include "progression/levels/game_level_manager.h"

#include "data/save/net_mgr.h"

namespace game {

const GameLevelInfo* GameLevelManager::GetLevelInfo(int levelId) const {
  for (const GameLevelInfo& level : NetMgr::Instance().m_body->gameLevelInfo)
    if (level.Id == levelId) return &level;
  return nullptr;
}

const GameLevelInfo* GameLevelManager::GetCurGameLevelData() const {
  for (const GameLevelInfo& level : NetMgr::Instance().m_body->gameLevelInfo)
    if (level.missionState == 0) return &level;
  return nullptr;
}

}  // namespace game
