#include "progression/rewards/reward_video_configuration_parser.h"

#include "data/backend/remote_number.h"
#include "foundation/logging/bl_log.h"
#include "shell/default_grid_configuration.h"

namespace game {

void RewardVideoConfigurationParser::Init(DefaultGridConfiguration& gridConfiguration,
                                          ConfigDispatcher& configDispatcher) {
  gridConfiguration_ = gridConfiguration;
  LoadDefaultConfiguration();
  configDispatcher.AddItemConfigListenerAndUpdate(*this, "RANDOM_REWARD_VIDEO");
}

void RewardVideoConfigurationParser::LoadDefaultConfiguration() {
  Config = gridConfiguration_->randomRewardVideoConfig;
}

void RewardVideoConfigurationParser::UpdateItemConfig(const ItemConfig& itemConfig) {
  try {
    RandomRewardVideoConfig table;
    FromJSON(itemConfig.Data, table);
    Config = std::move(table);
  } catch (const ArgumentError& error) {
    BlLog::ErrorT("RewardVideoConfigurationParser",
                  "UpdateItemConfig() Error occured when parsing Random reward data: {0}", error.what());
  }
}

void RewardVideoConfigurationParser::FromJSON(const engine::Json& json, RandomRewardVideoConfig& config) {
  if (!json.IsArray()) throw ArgumentError("The document is not an array.");
  for (const engine::Json& element : json.GetItems()) {
    RewardVideoItem item{GetRarity(element["r"].AsText()), RemoteNumber(element["p"])};
    for (const engine::Json& reward : element["pRs"].GetItems()) item.AddReward(ParseReward(reward));
    if (std::string message; !IsValid(item, message)) throw ArgumentError(message);
    config.AddToLoottable(std::move(item));
  }
}

Reward RewardVideoConfigurationParser::ParseReward(const engine::Json& node) {
  return {GetRewardType(node["t"].AsText()), RemoteNumber(node["a"])};
}

Rarity RewardVideoConfigurationParser::GetRarity(const std::string& text) {
  if (text == "normal") return Rarity::Normal;
  return text == "jackpot" ? Rarity::Jackpot : Rarity::None;
}

RewardType RewardVideoConfigurationParser::GetRewardType(const std::string& type) {
  return type == "UNLOCK" ? RewardType::SkinPart : RewardType::Coins;
}

bool RewardVideoConfigurationParser::IsValid(const RewardVideoItem& item, std::string& message) {
  constexpr int kHeaviest = 10000;
  const auto empty = std::ranges::find_if(item.Rewards, [](const Reward& reward) { return reward.Amount <= 0; });
  message.clear();
  if (item.Rarity == Rarity::None)
    message = "Rarity was incorrecty parsed.";
  else if (item.Weight < 0 || item.Weight > kHeaviest)
    message = engine::Format("Reward weight is out of bounds : {0}", item.Weight);
  else if (empty != item.Rewards.end())
    message = engine::Format("Reward Amount out of bounds : {0} - {1}", engine::NameOf(empty->Type), empty->Amount);
  return message.empty();
}

}  // namespace game
