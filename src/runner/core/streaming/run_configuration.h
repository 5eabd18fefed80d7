#pragma once
#include <vector>

#include "runner/core/enums.h"

namespace game {

// With which chances portals, special sequences, checkpoints, bosses and gadgets come up in a run. Chances are percent:
// each roll that fails raises them, one that succeeds sets them back. They live as long as the app.
class RunConfiguration {
 public:
  struct BaseConfiguration {
    float BaseChance = 0;      // the chance after a success
    float ChanceIncrease = 0;  // added for each failure
    float StartChance = 0;     // the chance when the app starts
    float CurrentChance = 0;
    bool EvaluateCondition();
  };
  struct LevelBlocksConfiguration : BaseConfiguration {
    std::vector<int> LevelArray;  // the stages' speeds at which it can come up
    bool EvaluateCondition(int speed);
  };
  struct BossConfiguration : BaseConfiguration {
    int BossUnlockTimes = 5;  // endless runs that a player must have begun
  };
  struct CheckpointConfiguration {
    std::vector<int> CheckpointPositions;  // how many blocks into the run
    int RepeatablePosition = 0;            // and so many after the last one
  };

  LevelBlocksConfiguration portalConfiguration, specialConfiguration;
  BaseConfiguration gagdetConfiguration;
  BossConfiguration bossConfiguration;
  CheckpointConfiguration checkpointConfiguration;

  void Init();    // only the first time
  void EndRun();  // those of specials and bosses go on into the next run

  // What the next list of blocks is for: neither a portal nor a special sequence comes twice in a row.
  LevelBlockTypes EvaluateConditions(int speed, bool canSpawnPortals, bool canSpawnSpecial);
  void ResetPreviousType() { PreviousType = LevelBlockTypes::Basic; }
  bool EvaluateBossConditions() { return bossConfiguration.EvaluateCondition(); }
  bool EvaluateGadgetConditions() { return gagdetConfiguration.EvaluateCondition(); }
  bool CanSpawnCheckpoint(int lastBlockIndex, int lastCheckpointBlockIndex) const;
  int GetBossUnlockTimes() const { return bossConfiguration.BossUnlockTimes; }

  // Of Special or Portal; null for all others.
  LevelBlocksConfiguration* GetConfigurationFromType(LevelBlockTypes type);
  void DebugOpenBossFight() { bossConfiguration.CurrentChance = 100; }
  void SetChance(LevelBlockTypes type, float chance);
  void DebugOpenPortal() { SetChance(LevelBlockTypes::Portal, 100); }
  void SetBaseChance(LevelBlockTypes type);

 private:
  LevelBlockTypes PreviousType = LevelBlockTypes::Basic;
  bool Inited = false;
};

}  // namespace game
