#pragma once
#include "data/config/run_tables.h"
#include "engine/world.h"

namespace game {

// The levels with their stars.
class GameLevelManager : public engine::Object {
 public:
  void Init() { engine::Unbuilt("levels"); }
  void DetectionMission(LevelMissonType, int /*value*/) { engine::Unbuilt("the goals of a level"); }

  const GameLevelData* currData = nullptr;  // the level that is played
  bool IsVectory = false;                   // it was won
};

}  // namespace game
