#include "home/builder/upgrade_prices_parser.h"

#include "data/backend/remote_number.h"
#include "foundation/logging/bl_log.h"
#include "foundation/util/simple_json_utils.h"
#include "shell/default_grid_configuration.h"

namespace game {

using engine::Format;

namespace {

std::string FaultOf(const AttractionLevelCounts& counts, const BuilderUpgradeData& price) {
  constexpr int kHighestPrice = 999'999;
  const int worlds = int(counts.size());
  if (price.WorldIndex < 0 || price.WorldIndex >= worlds)
    return Format("World index is out of bounds. worldIndex={0} worldsCount={1}", price.WorldIndex, worlds);
  const int attractions = int(counts[size_t(price.WorldIndex)].size());
  if (price.AttractionIndex < 0 || price.AttractionIndex >= attractions) {
    return Format("Attraction index is out of bounds. attractionIndex={0} attractionsCount={1}", price.AttractionIndex,
                  attractions);
  }
  const int levels = counts[size_t(price.WorldIndex)][size_t(price.AttractionIndex)];
  if (price.LevelIndex < 0 || price.LevelIndex >= levels)
    return Format("Level index is out of bounds. levelIndex={0} levelsCount={1}", price.LevelIndex, levels);
  if (price.UpgradePrice < 1 || price.UpgradePrice > kHighestPrice)
    return Format("Price must be a positive value below 1.000.000. Value={0}", price.UpgradePrice);
  if (price.CurrencyId != "coins" && price.CurrencyId != "gems")
    return "Currency ID is not supported by Builder. Value=" + price.CurrencyId;
  return {};
}

}  // namespace

void UpgradePricesParser::Listen(DefaultGridConfiguration& gridConfiguration, ConfigDispatcher& configDispatcher) {
  gridConfiguration_ = gridConfiguration;
  LoadDefaultConfiguration();
  configDispatcher.AddItemConfigListenerAndUpdate(*this, "BUILDER_UPGRADE_PRICES");
}

void UpgradePricesParser::LoadDefaultConfiguration() {
  builderUpgradeConfig = gridConfiguration_->builderUpgradeConfig;
}

void UpgradePricesParser::UpdateItemConfig(const ItemConfig& itemConfig) {
  try {
    BuilderUpgradeConfig table;
    FromJSON(itemConfig.Data, table, levelCounts_);
    table.Init();
    builderUpgradeConfig = std::move(table);
  } catch (const ArgumentError& error) {
    BlLog::ErrorT(tag_, "UpdateItemConfig() Error occured when parsing CDN Builder data: {0}", error.what());
  }
}

void UpgradePricesParser::FromJSON(const engine::Json& document, BuilderUpgradeConfig& table,
                                   const AttractionLevelCounts& counts) {
  if (!document.IsArray()) throw ArgumentError("The document is not an array.");
  int highestWorld = 0;
  for (const engine::Json& entry : document.GetItems()) {
    BuilderUpgradeData price{.WorldIndex = RemoteNumber(entry["wN"]) - 1,
                             .AttractionIndex = RemoteNumber(entry["aN"]) - 1,
                             .LevelIndex = RemoteNumber(entry["uN"]) - 1,
                             .UpgradePrice = RemoteNumber(entry["uP"]),
                             .CurrencyId = entry["cId"].AsText(),
                             .VideoRewardEnabled = SimpleJsonUtils::IsTrue(entry["vRE"]),
                             .RewardedVideoPriority = RemoteNumber(entry["rVP"])};
    if (std::string message; !IsValid(counts, price, message)) throw ArgumentError(message);
    highestWorld = std::max(highestWorld, price.WorldIndex);
    table.BuilderUpgradeDatas.push_back(std::move(price));
  }
  const int lastWorld = int(counts.size()) - 1;
  if (highestWorld != lastWorld)
    throw ArgumentError(Format("Data mismatch, was {0}, should be {1}", highestWorld, lastWorld));
}

bool UpgradePricesParser::IsValid(const AttractionLevelCounts& counts, const BuilderUpgradeData& price,
                                  std::string& message) {
  message = FaultOf(counts, price);
  return message.empty();
}

}  // namespace game
