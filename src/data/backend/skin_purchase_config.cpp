#include "data/backend/skin_purchase_config.h"

#include "data/backend/remote_number.h"
#include "foundation/logging/bl_log.h"

namespace game {

void SkinPurchaseConfig::FromJSON(const engine::Json& data) {
  Assert::IsTrue(data.IsArray(), "The prices must be a list");
  for (const engine::Json& row : data.GetItems()) {
    const int price = RemoteNumber(row["p"]);
    Assert::IsTrue(price > 0, "Price must be a positive value, not  {0}", price);
    SkinPurchaseDatas.push_back({row["cId"].AsText(), price});
  }
}

const SkinPurchaseData& SkinPurchaseConfig::GetPurchaseData(const std::string& skinId) const {
  const auto found =
      std::ranges::find(SkinPurchaseDatas.rbegin(), SkinPurchaseDatas.rend(), skinId, &SkinPurchaseData::SkinId);
  Assert::IsTrue(found != SkinPurchaseDatas.rend(), "Error: no skin data with skin id = {0}", skinId);
  return *found;
}

void SkinPurhcaseConfigurationParser::Init(const SkinPurchaseConfig& defaults, ConfigDispatcher& dispatcher) {
  defaults_ = defaults;
  LoadDefaultConfiguration();
  dispatcher.AddItemConfigListenerAndUpdate(*this, "SKIN_PURCHASES");
}

void SkinPurhcaseConfigurationParser::UpdateItemConfig(const ItemConfig& config) {
  try {
    SkinPurchaseConfig prices;
    prices.FromJSON(config.Data);
    skinPurchaseConfig = std::move(prices);
  } catch (const ArgumentError& error) {
    BlLog::ErrorT("SkinPurhcaseConfigurationParser",
                  "UpdateItemConfig() Error occured when parsing CDN Builder data: {0}", error.what());
  }
}

}  // namespace game
