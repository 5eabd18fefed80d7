#pragma once
#include "data/backend/config_dispatcher.h"
#include "engine/content/describe.h"

namespace game {

struct SkinPurchaseData {
  std::string SkinId;
  int Price = 0;
  DESCRIBE(SkinId, Price)
};

// Prices of skins that a remote configuration can replace. The skin screen doesn't read them: it goes by skin_config.
struct SkinPurchaseConfig {
  std::vector<SkinPurchaseData> SkinPurchaseDatas;
  DESCRIBE(SkinPurchaseDatas)

  void FromJSON(const engine::Json& data);  // [{"cId": "Bodo", "p": 40}, …]; raises an error for a bad price
  // Of two rows of one skin the later counts. A skin without a row raises an error.
  const SkinPurchaseData& GetPurchaseData(const std::string& skinId) const;
  int GetInitialSkinPrice(const std::string& skinId) const { return GetPurchaseData(skinId).Price; }
};

// Keeps the prices in force: the latest remote ones that could be read, else the authored ones. Unused in this edition.
class SkinPurhcaseConfigurationParser : public UpdateItemConfigurationListener {
 public:
  void Init(const SkinPurchaseConfig& defaults, ConfigDispatcher& dispatcher);
  void LoadDefaultConfiguration() { skinPurchaseConfig = defaults_; }
  void UpdateItemConfig(const ItemConfig& config) override;
  void UpdateItemConfigToDefault(const std::string&) override { LoadDefaultConfiguration(); }

  SkinPurchaseConfig skinPurchaseConfig;

 private:
  SkinPurchaseConfig defaults_;
};

}  // namespace game
