#pragma once
#include "data/backend/boxes_config.h"
#include "data/backend/builder_upgrade_config.h"
#include "data/backend/reward_video_config.h"
#include "data/backend/skin_purchase_config.h"
#include "engine/content/resources.h"

namespace game {

// The authored defaults of what a remote configuration may change: boxes, reward videos, upgrade prices, skins.
class DefaultGridConfiguration : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;
  void OnLoad() override;  // reports prices and chances that can't be
  void Init();             // their look-ups, on the third frame

  RZBoxesManagerConfig boxesManagerConfig;
  RewardedVideoConfig rewardedVideoConfig;
  BuilderUpgradeConfig builderUpgradeConfig;
  RandomRewardVideoConfig randomRewardVideoConfig;
  SkinPurchaseConfig skinPurchaseConfig;
};

}  // namespace game
