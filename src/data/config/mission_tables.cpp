/*
 * Turns the name of a mission's target into the run goals that count for it, by exact,
 * case-sensitive comparison.
 */
#include "data/config/mission_tables.h"

#include <utility>

namespace game {

std::vector<GoalType> GoalTypesOf(std::string_view target) {
  using enum GoalType;
  // Handled apart because a row of the table below holds one goal, while this name stands for six.
  if (target == "BeatEnemy")
    return {HitRaccoons, HitBigRaccoons, HitFlyingRaccons, HitRunningRaccoons, HitBasicRaccoons, HitScientistRaccons};
  static constexpr std::pair<std::string_view, GoalType> kTargets[] = {
      {"PickupCoin", CollectCoins},
      {"Jump", JumpObstacles},
      {"Duck", SlideUnderObstacles},
      {"Dash", PickupSuperPowers},
      {"SuperJump", PickupSuperJumps},
      {"Aerobat", FlyUsingKite},
      {"RunLength", RunDistance},
      {"DefeatBoss", DefeatBoss},
      {"DefeatBossWorld1", DefeatBossWorld1},
      {"DefeatBossWorld3", DefeatBossWorld3},
      {"Magnet", PickupMagnets},
      {"DoubleCoin", DoubleCoins},
      {"Shield", Shield},
      {"CheckPoint", CheckPoint},
      {"SaveMe", SaveMe},
      {"Token", Token},
      {"UpgradeAttractions", GoalType::UpgradeAttractions}};
  // Whole names are compared, so "DefeatBossWorld1" gives {DefeatBossWorld1} and isn't caught by
  // the "DefeatBoss" row before it.
  for (const auto& [name, goal] : kTargets)
    if (name == target) return {goal};
  return {};
}

}  // namespace game
