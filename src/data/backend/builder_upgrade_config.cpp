#include "data/backend/builder_upgrade_config.h"

namespace game {

void BuilderUpgradeConfig::RefreshCache() {
  placeByHash_.clear();
  for (size_t i = 0; i < BuilderUpgradeDatas.size(); ++i) {
    const BuilderUpgradeData& price = BuilderUpgradeDatas[i];
    placeByHash_[GetHash(price.WorldIndex, price.AttractionIndex, price.LevelIndex)] = i;
  }
}

const BuilderUpgradeData* BuilderUpgradeConfig::GetUpgradeData(int worldIndex, int attractionIndex,
                                                               int levelIndex) const {
  const auto found = placeByHash_.find(GetHash(worldIndex, attractionIndex, levelIndex));
  return found == placeByHash_.end() ? nullptr : &BuilderUpgradeDatas[found->second];
}

}  // namespace game
