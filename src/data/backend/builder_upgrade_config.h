#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/content/describe.h"

namespace game {

// What one repair costs. Indices count from 0.
struct BuilderUpgradeData {
  int WorldIndex = 0;
  int AttractionIndex = 0;
  int LevelIndex = 0;  // before the repair
  int UpgradePrice = 0;
  std::string CurrencyId = "coins";  // or "gems"
  bool VideoRewardEnabled = false;   // a video may pay for it
  int RewardedVideoPriority = 0;     // of those that a video may pay for, the lowest gets the button
  DESCRIBE(WorldIndex, AttractionIndex, LevelIndex, UpgradePrice, CurrencyId, VideoRewardEnabled, RewardedVideoPriority)
};

// The prices of all repairs. Of two for the same repair the later one counts.
struct BuilderUpgradeConfig {
  std::vector<BuilderUpgradeData> BuilderUpgradeDatas;
  DESCRIBE(BuilderUpgradeDatas)

  void Init() { RefreshCache(); }
  void RefreshCache();  // after the list has changed
  const BuilderUpgradeData* GetUpgradeData(int worldIndex, int attractionIndex, int levelIndex) const;  // or null
  bool HasUpgradeData(int worldIndex, int attractionIndex, int levelIndex) const {
    return GetUpgradeData(worldIndex, attractionIndex, levelIndex) != nullptr;
  }
  // Unique for up to 10 attractions in a world and 100 levels.
  static int GetHash(int worldIndex, int attractionIndex, int levelIndex) {
    return worldIndex * 1000 + attractionIndex * 100 + levelIndex;
  }

 private:
  std::unordered_map<int, size_t> placeByHash_;
};

}  // namespace game
