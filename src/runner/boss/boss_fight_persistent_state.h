#pragma once
#include <string>
#include <vector>

#include "engine/content/describe.h"

namespace game {

// The health that bosses had left, as the key-value store keeps it. It is only written: every fight begins anew.
struct BossFightPersistentState {
  struct BossPersistentState {
    std::string BossName;
    float CurrentHealth = 0;
    DESCRIBE(BossName, CurrentHealth)
  };

  BossPersistentState* GetBossState(std::string_view bossName);                               // null without one
  BossPersistentState& GetBossPersistentState(const std::string& bossName, float maxHealth);  // a new one without
  void DeleteBossState(std::string_view bossName);
  void Save() const;

  std::vector<BossPersistentState> Bosses;
  DESCRIBE(Bosses)
};

}  // namespace game
