#pragma once
#include <string>

#include "data/backend/builder_upgrade_config.h"
#include "data/backend/config_dispatcher.h"

namespace game {

class DefaultGridConfiguration;
class RZBuilderData;

// Holds the prices of repairs that are in force: the authored ones, or the last good document from the backend.
class RZBuilderUpgradesConfigurationParser : public UpdateItemConfigurationListener {
 public:
  void Init(RZBuilderData& builderData, DefaultGridConfiguration& gridConfiguration,
            ConfigDispatcher& configDispatcher);
  void UpdateItemConfig(const ItemConfig& itemConfig) override;
  void UpdateItemConfigToDefault(const std::string&) override { LoadDefaultConfiguration(); }
  void LoadDefaultConfiguration();

  // The document is a list of {"wN", "aN", "uN", "uP", "cId", "vRE", "rVP"}, whose numbers of world, attraction and
  // upgrade count from 1. Throws an ArgumentError that says what is wrong with it.
  static void FromJSON(const engine::Json& document, BuilderUpgradeConfig& table, const RZBuilderData& builderData);
  static bool IsValid(const RZBuilderData& builderData, const BuilderUpgradeData& price, std::string& message);

  BuilderUpgradeConfig builderUpgradeConfig;

 private:
  engine::Ref<RZBuilderData> builderData_;
  engine::Ref<DefaultGridConfiguration> gridConfiguration_;
};

}  // namespace game
