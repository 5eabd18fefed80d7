#pragma once
#include <string>

#include "data/backend/config_dispatcher.h"
#include "data/backend/reward_video_config.h"

namespace game {

class DefaultGridConfiguration;

// Holds the loot table of the random reward video: the authored one, or the last good one from the backend. Nothing in
// this edition registers it. Unused in this edition.
class RewardVideoConfigurationParser : public UpdateItemConfigurationListener {
 public:
  void Init(DefaultGridConfiguration& gridConfiguration, ConfigDispatcher& configDispatcher);
  void UpdateItemConfig(const ItemConfig& itemConfig) override;
  void UpdateItemConfigToDefault(const std::string&) override { LoadDefaultConfiguration(); }
  void LoadDefaultConfiguration();

  static void FromJSON(const engine::Json& json, RandomRewardVideoConfig& config);  // throws what is wrong with it
  static Reward ParseReward(const engine::Json& node);
  static Rarity GetRarity(const std::string& text);
  static RewardType GetRewardType(const std::string& type);
  static bool IsValid(const RewardVideoItem& item, std::string& message);

  RandomRewardVideoConfig Config;

 private:
  engine::Ref<DefaultGridConfiguration> gridConfiguration_;
};

}  // namespace game
