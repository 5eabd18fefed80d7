#include "shops/arena/ziz_main_manager.h"

#include <algorithm>

#include "data/save/arena_records.h"
#include "data/save/game_data_manager.h"
#include "data/save/net_mgr.h"

namespace game {

void ZIZMainManager::RequestSubmitRank(int score) {
  NetMgr::Instance().arenaBody->score = score;
  m_ArenaInfo->maxScore = std::max(m_ArenaInfo->maxScore, score);
  GameDataManager::Instance().SetArenaKeyValueStore();
}

int ZIZMainManager::HistoryScore() const { return m_ArenaInfo ? m_ArenaInfo->maxScore : 0; }

}  // namespace game
