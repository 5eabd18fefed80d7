#pragma once
#include "data/config/run_tables.h"
#include "data/save/login_body.h"
#include "engine/objects/world.h"

namespace game {

// The levels with their stars.
class GameLevelManager : public engine::Object {
 public:
  void Init() { engine::Unbuilt("levels"); }
  void DetectionMission(LevelMissonType, int /*value*/) { engine::Unbuilt("the goals of a level"); }
  void AddDefaultStar() {}
  void PassLevel(int /*levelId*/) { engine::Unbuilt("levels"); }
  const GameLevelInfo* GetLevelInfo(int levelId) const;  // as it is stored; null before it was opened
  const GameLevelInfo* GetCurGameLevelData() const;      // the first without stars; null when there is none
  bool IsFirstEnter(const GameLevelInfo&) const { return false; }

  const GameLevelData* currData = nullptr;  // the level that is played
  bool IsVectory = false;                   // it was won
  bool IsBossFight = false;                 // it ended in one
  float BossEndProgress = 0;                // the boss's health then
  float CrashProgress = 0;                  // else how far the hero came, 0 to 1
};

}  // namespace game
