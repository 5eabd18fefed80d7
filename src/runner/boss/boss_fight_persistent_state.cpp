/*
 * Keeps one health entry per boss name in a plain vector, and writes the whole record as a single
 * preference string.
 */
#include "runner/boss/boss_fight_persistent_state.h"

#include "data/save/game_data_manager.h"
#include "engine/content/fields_json.h"
#include "foundation/prefs/user_prefs.h"

namespace game {

BossFightPersistentState::BossPersistentState* BossFightPersistentState::GetBossState(std::string_view bossName) {
  for (auto& boss : Bosses)
    if (boss.BossName == bossName) return &boss;
  return nullptr;
}

BossFightPersistentState::BossPersistentState& BossFightPersistentState::GetBossPersistentState(
    const std::string& bossName, float maxHealth) {
  if (auto* known = GetBossState(bossName)) return *known;
  // Growing the vector can move its entries, so pointers and references handed out earlier must
  // not be used afterwards.
  Bosses.push_back({bossName, maxHealth});
  return Bosses.back();
}

void BossFightPersistentState::DeleteBossState(std::string_view bossName) {
  // The pointer lies inside the vector, so its distance from data() is the index to erase. An
  // unknown name changes nothing.
  if (auto* boss = GetBossState(bossName)) Bosses.erase(Bosses.begin() + (boss - Bosses.data()));
}

void BossFightPersistentState::Save() const {
  UserPrefs::SetString("BossFightState", engine::WriteRecord(*this).Write());
  GameDataManager::SaveAll();
}

}  // namespace game
