#pragma once
// The vocabulary of missions, events, levels and rewards.
#include "engine/content/enum_names.h"

namespace game {

// What is counted within a run for main missions and the special event. Stored by number.
ENUM(GoalType, None, HitRaccoons, HitBigRaccoons, HitFlyingRaccons, HitRunningRaccoons, DefeatBoss, DefeatBossWorld1,
     DefeatBossWorld3, JumpObstacles, CollectCoins, CollectCoinBoxes, RunSeconds, RunDistance, PickupSuperPowers,
     PickupSuperJumps, SlideUnderObstacles, PickupMagnets, FlyUsingKite, DoubleCoins, Token, Shield, CheckPoint, SaveMe,
     UpgradeAttractions, DefeatRaccoonBoss, RunSecondsWithoutCrashing, SwingCrane, OpenChests, BoostRaccoonBoxes,
     ConvertCoinToGem, HitGoldSwitch, CrossRope, HitScientistRaccons, PickupSnowball, DestroyObstaclesWithSnowball,
     HitBasicRaccoons)
inline constexpr size_t kGoalTypeCount = size_t(GoalType::HitBasicRaccoons) + 1;

}  // namespace game
