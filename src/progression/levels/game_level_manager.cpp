#include "progression/levels/game_level_manager.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <stdexcept>

#include "characters/items/player_attribute_manager.h"
#include "data/save/game_data_manager.h"
#include "data/save/net_mgr.h"
#include "engine/platform/log.h"
#include "popups/alert_state.h"
#include "progression/rewards/treasure_state.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state_data.h"
#include "runner/powers/runner_attribute_mgr.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"
#include "shops/enums.h"

namespace game {

namespace {

template <class Records>
auto* FindById(Records& records, int id) {
  const auto found = std::ranges::find(records, id, [](const auto& record) { return record.Id; });
  return found == records.end() ? nullptr : &*found;
}

bool IsListed(const GameLevelInfo& level) {  // newer tables may have withdrawn it
  const GameWorldData* world = GameWorldDataMgr::Find(level.WorldId);
  return world && std::ranges::count(world->worldLevel, level.Id) > 0;
}

}  // namespace

void GameLevelManager::Init() {
  bool isFirstWorld = true;
  for (const GameWorldData& world : GameWorldDataMgr::List()) {
    GameWorldInfo* place = GetWorldInfo(world.Id);
    if (!place) place = &Record().gameWorldInfo.emplace_back(GameWorldInfo{.Id = world.Id, .IsLocked = true});
    if (isFirstWorld) place->IsLocked = false;
    for (int id : world.worldLevel) {
      const bool isOpen = isFirstWorld && id == world.worldLevel.front();
      GameLevelInfo* level = GetLevelInfo(id);
      if (!level)
        level = &Record().gameLevelInfo.emplace_back(GameLevelInfo{.Id = id, .IsFirst = true, .IsLocked = true});
      level->WorldId = world.Id;  // an update may have moved it
      if (isOpen) level->IsLocked = false;
    }
    isFirstWorld = false;
  }
  // A level that an update has added behind a won one is open at once.
  for (const GameLevelInfo& level : Record().gameLevelInfo)
    if (GetGameLevelStars(&level) > 0) CheckNextLevelLockState(level);
}

GameLevelInfo* GameLevelManager::GetLevelInfo(int levelId) const {
  return NetMgr::Instance().m_body ? FindById(Record().gameLevelInfo, levelId) : nullptr;
}

GameWorldInfo* GameLevelManager::GetWorldInfo(int worldId) const { return FindById(Record().gameWorldInfo, worldId); }

const GameWorldData& GameLevelManager::GetGameWorldData(int worldId) {
  const GameWorldData* world = GameWorldDataMgr::Find(worldId);
  if (!world) throw std::out_of_range("世界id未在配置中找到：" + std::to_string(worldId));
  return *world;
}

GameLevelInfo* GameLevelManager::GetCurGameLevelData() const {
  for (GameLevelInfo& level : Record().gameLevelInfo)
    if (IsListed(level) && GetGameLevelStars(&level) == 0) return &level;
  return nullptr;
}

int GameLevelManager::LevelCount() const { return int(Record().gameLevelInfo.size()); }

bool GameLevelManager::IsSomethingWaiting() const {
  const auto& first = GameWorldDataMgr::List()[0].worldLevel;
  bool waits = !first.empty() && GetGameLevelStars(GetLevelInfo(first.front())) == 0;
  for (const GameWorldData& world : GameWorldDataMgr::List()) waits |= GetWorldReceiveBox(world.Id);
  return waits;
}

void GameLevelManager::SetCurrLevelInfo(const GameLevelInfo& level) { currData = GameLevelDataMgr::Find(level.Id); }

void GameLevelManager::SaveToServer() {
  NetMgr::Instance().SaveToServer(UpdateType::GameWorldInfo);
  NetMgr::Instance().SaveToServer(UpdateType::GameLevelInfo);
}

// --- stars ---

int GameLevelManager::GetGameLevelStars(const GameLevelInfo* level) {
  return level ? std::popcount(unsigned(level->missionState) & ((1u << kStarsOfLevel) - 1)) : 0;
}

int GameLevelManager::GetWorldStars(int worldId) const {
  int stars = 0;
  for (int id : GetGameWorldData(worldId).worldLevel) stars += GetGameLevelStars(GetLevelInfo(id));
  return stars;
}

int GameLevelManager::GetTotalStars() const {
  int stars = 0;
  for (const GameWorldData& world : GameWorldDataMgr::List()) stars += GetWorldStars(world.Id);
  return stars;
}

int GameLevelManager::GetCompleteCnt(int worldId) const {
  return int(std::ranges::count_if(GetGameWorldData(worldId).worldLevel,
                                   [this](int id) { return GetGameLevelStars(GetLevelInfo(id)) > 0; }));
}

int GameLevelManager::GetWorldPassLevelCount(int worldId) const {
  return int(std::ranges::count_if(Record().gameLevelInfo, [=](const GameLevelInfo& level) {
    return level.WorldId == worldId && GetGameLevelStars(&level) > 0;
  }));
}

void GameLevelManager::AddDefaultStar() {
  GameLevelInfo* level = CurrLevelInfo();
  if (!level) return;
  level->IsFirst = GetGameLevelStars(level) == 0;
  AddStars(*level, 0);
}

void GameLevelManager::AddStars(GameLevelInfo& level, int goalIndex) {
  if (goalIndex == 0 && !level.IsFirst) return;
  if (goalIndex >= 0 && goalIndex < kStarsOfLevel) level.missionState |= int16_t(1 << goalIndex);
  CheckNextLevelLockState(level);
  SaveToServer();
}

void GameLevelManager::PassLevel(int levelId) {
  if (GameLevelInfo* level = GetLevelInfo(levelId)) AddStars(*level, kStarsOfLevel - 1);
}

// --- goals ---

void GameLevelManager::DetectionMission(LevelMissonType type, int value) {
  GameLevelInfo* level = CurrLevelInfo();
  if (!IsVectory || GetGameLevelStars(level) == 0) return;  // a lost run earns nothing, also in a level won before
  for (size_t i = 0; i < currData->GoalType.size(); ++i) {
    const GameLevelMissionData* goal = GameLevelMissionDataMgr::Find(currData->GoalType[i]);
    if (goal && goal->taskType == type && IsGoalMet(*goal, value)) AddStars(*level, int(i));
  }
}

bool GameLevelManager::IsGoalMet(const GameLevelMissionData& goal, int value) const {
  switch (goal.taskType) {
    case LevelMissonType::LimitTimeKillBoss:
      return IsVectory && BeatBossTime < float(goal.taskTarget);
    case LevelMissonType::LimitBeBurt:
      return value < goal.taskTarget;
    case LevelMissonType::TotalKillBossCnt:
    case LevelMissonType::Default:
      return false;
    default:
      return value >= goal.taskTarget;
  }
}

int GameLevelManager::CheckMissionProgress(int goalId) const {
  const GameLevelMissionData* goal = GameLevelMissionDataMgr::Find(goalId);
  if (!goal) return 0;
  const Main& root = Main::Instance();
  const RunnerStateData& run = *root.runnerManager->runnerStateData;
  const int baseHp = root.playerAttributeManager->m_BaseHp;
  switch (goal->taskType) {
    case LevelMissonType::CollectionChakra:
      return run.GoldBarsCollectedAndCredited();
    case LevelMissonType::KillMonster:
      return run.RaccoonsHit;  // with the scientists, as for its star
    case LevelMissonType::KillEliteMonster:
      return run.KillEliteCnt;
    case LevelMissonType::LimitTimeKillBoss:
      return int(std::ceil(BeatBossTime));  // a second begun counts, or he misses 45 with 45
    case LevelMissonType::LimitBeBurt:
      return run.BeHurtCnt;
    case LevelMissonType::LimitHp:
      return baseHp == 0 ? 0 : root.runnerAttributeMgr->InGameHp() * 100 / baseHp;
    default:
      return 0;
  }
}

const ItemPairs& GameLevelManager::WonReward() const {
  const GameLevelInfo* level = CurrLevelInfo();
  return level && level->IsFirst ? currData->firstReward : currData->levelLreward;
}

// --- locks ---

int GameLevelManager::GetFoldWorld() const {
  int open = 0;
  for (const GameWorldData& world : GameWorldDataMgr::List()) {
    const GameWorldInfo* record = GetWorldInfo(world.Id);
    if (!record || record->IsLocked) break;
    ++open;
  }
  return std::max(open - 1, 0);
}

void GameLevelManager::CheckLevelLockState() {
  for (const GameLevelInfo& level : Record().gameLevelInfo) CheckNextLevelLockState(level);
}

void GameLevelManager::CheckNextLevelLockState(const GameLevelInfo& level) {
  const GameWorldData* world = GameWorldDataMgr::Find(level.WorldId);
  if (!world) return;
  auto place = std::ranges::find(world->worldLevel, level.Id);
  if (place == world->worldLevel.end() || ++place == world->worldLevel.end()) return OpenWorldAfter(*world);
  GameLevelInfo* next = GetLevelInfo(*place);
  const GameLevelData* row = GameLevelDataMgr::Find(*place);
  if (next && row) next->IsLocked = JudgeLevelUnlock(*row);
}

void GameLevelManager::OpenWorldAfter(const GameWorldData& world) {
  const auto worlds = GameWorldDataMgr::List();
  for (size_t i = 1; i < worlds.size(); ++i) {
    GameWorldInfo* next = worlds[i - 1].Id == world.Id ? GetWorldInfo(worlds[i].Id) : nullptr;
    if (!next) continue;
    next->IsLocked = JudgeWorldUnlock(worlds[i]);
    if (next->IsLocked || worlds[i].worldLevel.empty()) return;
    if (GameLevelInfo* first = GetLevelInfo(worlds[i].worldLevel.front())) first->IsLocked = false;
  }
}

// Conditions on one level or world add to those before them; those on a count replace them.
bool GameLevelManager::JudgeLevelUnlock(const GameLevelData& level) const {
  const auto currentWorld = [this] { return GameWorldDataMgr::List()[size_t(GetFoldWorld())].Id; };
  bool locked = false;
  for (const auto& condition : level.levelUnlock) {
    const int value = condition.at(1);
    switch (LevelUnlockType(condition[0])) {
      case LevelUnlockType::UnlockLevel:
        if (!GameLevelDataMgr::Find(value)) break;  // withdrawn
        if (!GetLevelInfo(value)) {
          engine::LogError("配置表配置开启条件不存在");
          return true;
        }
        locked |= GetGameLevelStars(GetLevelInfo(value)) == 0;
        break;
      case LevelUnlockType::WorldPassLevelCnt:
        locked = GetWorldPassLevelCount(currentWorld()) < value;
        break;
      case LevelUnlockType::WorldStarCnt:
        locked = GetWorldStars(currentWorld()) < value;
        break;
      case LevelUnlockType::TotalStarCnt:
        locked = GetTotalStars() < value;
        break;
      case LevelUnlockType::PlayerLevel:
        locked = Main::Instance().playerAttributeManager->GetPlayerLevel() < value;
        break;
      case LevelUnlockType::UnlockWorld:
        locked |= GameWorldDataMgr::Find(value) && GetWorldStars(value) == 0;
        break;
      default:
        break;
    }
  }
  return locked;
}

bool GameLevelManager::JudgeWorldUnlock(const GameWorldData& world) const {
  for (const auto& condition : world.worldUnlock) {
    const GameWorldData* before = GameWorldDataMgr::Find(condition.at(1));  // one that was withdrawn locks nothing
    if (WolrUnlockType(condition.at(0)) != WolrUnlockType::UnlockWorldAll || !before) continue;
    for (int id : before->worldLevel)
      if (const GameLevelInfo* level = GetLevelInfo(id); level && level->IsLocked) return true;
  }
  return false;
}

// --- gift boxes ---

bool GameLevelManager::IsBoxReached(int worldId, int box) const {
  const auto& gifts = GetGameWorldData(worldId).worldGift;
  return box >= 0 && box < int(gifts.size()) && GetWorldStars(worldId) >= gifts[size_t(box)][0];
}

bool GameLevelManager::IsBoxClaimed(int worldId, int box) const {
  const GameWorldInfo* world = GetWorldInfo(worldId);
  return world && (world->boxReciveState & (1 << box));
}

int GameLevelManager::GetWorldReciveIndex(int worldId) const {
  if (!GetWorldInfo(worldId)) return -1;
  for (int box = 0; box < int(GetGameWorldData(worldId).worldGift.size()); ++box)
    if (!IsBoxClaimed(worldId, box)) return box;
  return -1;
}

bool GameLevelManager::GetWorldReceiveBox(int worldId) const {
  return IsBoxReached(worldId, GetWorldReciveIndex(worldId));
}

void GameLevelManager::OpenBox(int worldId, int box, bool asChest) {
  if (!GetWorldInfo(worldId) || !IsBoxReached(worldId, box) || IsBoxClaimed(worldId, box)) return;
  const int gift = GetGameWorldData(worldId).worldGift[size_t(box)][1];
  const engine::Delegate<void()> claim{this, [=, this] { OnReciveBox(worldId, box); }};
  FCGameStateManager& states = *Main::Instance().gameStateManager;
  if (asChest) return states.StateOf<AlertState>().ShowOpenGiftBox(gift, claim);
  states.StateOf<TreasureState>().TryOpenGameGift(gift, CommonRewardUIType::CommonPanel, claim);
  GameDataManager::SaveAll();
}

void GameLevelManager::OnReciveBox(int worldId, int box) {
  if (GameWorldInfo* world = GetWorldInfo(worldId)) world->boxReciveState |= int16_t(1 << box);
  SaveToServer();
}

GameLevelManager& Levels() { return *Main::Instance().gameLevelManager; }

}  // namespace game
