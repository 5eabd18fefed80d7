#include "shell/default_grid_configuration.h"

namespace game {

CLASS(DefaultGridConfiguration);

void DefaultGridConfiguration::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("BoxesManagerConfig", boxesManagerConfig);
  f("RewardedVideoConfig", rewardedVideoConfig)("BuilderUpgradeConfig", builderUpgradeConfig);
  f("RandomRewardVideoConfig", randomRewardVideoConfig)("SkinPurchaseConfig", skinPurchaseConfig);
}

void DefaultGridConfiguration::Init() {
  boxesManagerConfig.Init();
  builderUpgradeConfig.Init();
}

}  // namespace game
