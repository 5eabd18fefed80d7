#pragma once
#include "data/config/run_tables.h"
#include "data/config/table.h"
#include "data/enums.h"
#include "data/save/login_body.h"
#include "engine/content/enum_names.h"
#include "engine/objects/object.h"

namespace game {

// The kinds of rows in a level's levelUnlock and a world's worldUnlock; of the world's only UnlockWorldAll counts.
ENUM(LevelUnlockType, Default, UnlockLevel, WorldPassLevelCnt, WorldStarCnt, TotalStarCnt, PlayerLevel, UnlockWorld)
ENUM(WolrUnlockType, Default, UnlockAssignLevel, UnlockWorldAll, UnlockPreLevelTotal, TotalStars = 5, PlayerLevel)

// The progress of level mode: stars, which levels and worlds are open, and the gift boxes along each world's stars. The
// root owns it; the records are those of the save record. A level's first star is for arriving, the others for its
// second and third goal.
class GameLevelManager : public engine::Object {
 public:
  void Init();  // adds the records that the tables have and the player lacks

  GameLevelInfo* GetLevelInfo(int levelId) const;  // null without a record
  GameWorldInfo* GetWorldInfo(int worldId) const;
  static const GameWorldData& GetGameWorldData(int worldId);  // throws for an unknown id
  GameLevelInfo* GetCurGameLevelData() const;                 // the first level without a star
  int LevelCount() const;
  bool IsSomethingWaiting() const;  // a gift box, or the very first level
  GameLevelInfo* CurrLevelInfo() const { return currData ? GetLevelInfo(currData->Id) : nullptr; }
  void SetCurrLevelInfo(const GameLevelInfo& level);

  // --- Stars ---
  static constexpr int kStarsOfLevel = 3;
  static bool HasStar(const GameLevelInfo& level, int goalIndex) { return level.missionState & (1 << goalIndex); }
  static int GetGameLevelStars(const GameLevelInfo* level);
  int GetCurrLevelStars() const { return GetGameLevelStars(CurrLevelInfo()); }
  int GetWorldStars(int worldId) const;
  int GetTotalStars() const;
  int GetCompleteCnt(int worldId) const;          // of the levels that the world's row lists
  int GetWorldPassLevelCount(int worldId) const;  // of the records that name the world
  bool IsFirstEnter(const GameLevelInfo& level) const { return level.IsFirst && GetGameLevelStars(&level) == 0; }
  void AddDefaultStar();
  void AddStars(GameLevelInfo& level, int goalIndex);
  void PassLevel(int levelId);  // for the debug tools: the third star alone

  // --- Goals of the level that is played ---
  void DetectionMission(LevelMissonType type, int value);  // gives the stars that this result earns
  bool IsGoalMet(const GameLevelMissionData& goal, int value) const;
  int CheckMissionProgress(int goalId) const;
  const ItemPairs& WonReward() const;  // what the victory has just paid

  // --- Locks ---
  int GetFoldWorld() const;  // the place among the worlds of the last one that he has come to
  void CheckLevelLockState();
  void CheckNextLevelLockState(const GameLevelInfo& level);

  // --- Gift boxes ---
  bool IsBoxReached(int worldId, int box) const;
  bool IsBoxClaimed(int worldId, int box) const;
  int GetWorldReciveIndex(int worldId) const;  // the first box that isn't claimed; -1 without one
  bool GetWorldReceiveBox(int worldId) const;  // true when the world's box can be claimed
  // Opens a box that can be claimed, as a chest or straight in a popup. It counts as claimed once its items are
  // granted.
  void OpenBox(int worldId, int box, bool asChest);
  void OnReciveBox(int worldId, int box);

  const GameLevelData* currData = nullptr;  // the level that is played, until he goes back to the hub
  bool IsVectory = false;                   // it was won
  bool IsBossFight = false;                 // it ended in one
  float BossEndProgress = 0;                // the boss's health then
  float CrashProgress = 0;                  // else how far the hero came, 0 to 1
  float BeatBossTime = 0;                   // seconds of the boss's fight, up to its end or the last pause

 private:
  bool JudgeLevelUnlock(const GameLevelData& level) const;  // true: it stays locked
  bool JudgeWorldUnlock(const GameWorldData& world) const;  // likewise
  void OpenWorldAfter(const GameWorldData& world);
  void SaveToServer();
};

GameLevelManager& Levels();

}  // namespace game
