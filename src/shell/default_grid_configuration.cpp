#include "shell/default_grid_configuration.h"

#include "engine/objects/world.h"

namespace game {

CLASS(DefaultGridConfiguration);

void DefaultGridConfiguration::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("RewardedVideoConfig", rewardedVideoConfig)("BuilderUpgradeConfig", builderUpgradeConfig);
  f("RandomRewardVideoConfig", randomRewardVideoConfig)("SkinPurchaseConfig", skinPurchaseConfig);
}

void DefaultGridConfiguration::Init() {
  engine::Unbuilt("the default configuration of boxes");
  builderUpgradeConfig.Init();
}

}  // namespace game
