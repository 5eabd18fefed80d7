#pragma once
#include <string>

#include "data/backend/builder_upgrade_config.h"
#include "data/backend/config_dispatcher.h"
#include "home/builder/attraction_catalog.h"

namespace game {

class DefaultGridConfiguration;

// Holds the prices of upgrades that are in force: the authored ones, or the last good document from the backend. Each
// builder has one, which checks documents against that builder's attractions.
class UpgradePricesParser : public UpdateItemConfigurationListener {
 public:
  template <class Attraction>
  void Init(const AttractionCatalog<Attraction>& builderData, DefaultGridConfiguration& gridConfiguration,
            ConfigDispatcher& configDispatcher) {
    levelCounts_ = builderData.LevelCounts();
    Listen(gridConfiguration, configDispatcher);
  }
  void UpdateItemConfig(const ItemConfig& itemConfig) override;
  void UpdateItemConfigToDefault(const std::string&) override { LoadDefaultConfiguration(); }
  void LoadDefaultConfiguration();

  // The document is a list of {"wN", "aN", "uN", "uP", "cId", "vRE", "rVP"}, whose numbers of world, attraction and
  // upgrade count from 1. Throws an ArgumentError that says what is wrong with it.
  static void FromJSON(const engine::Json& document, BuilderUpgradeConfig& table, const AttractionLevelCounts& counts);
  static bool IsValid(const AttractionLevelCounts& counts, const BuilderUpgradeData& price, std::string& message);

  BuilderUpgradeConfig builderUpgradeConfig;

 protected:
  explicit UpgradePricesParser(const char* logTag) : tag_(logTag) {}

 private:
  void Listen(DefaultGridConfiguration& gridConfiguration, ConfigDispatcher& configDispatcher);

  const char* tag_;
  AttractionLevelCounts levelCounts_;
  engine::Ref<DefaultGridConfiguration> gridConfiguration_;
};

// The town's.
class RZBuilderUpgradesConfigurationParser : public UpgradePricesParser {
 public:
  RZBuilderUpgradesConfigurationParser() : UpgradePricesParser("RZBuilderUpgradesConfigurationParser") {}
};

// The attraction builder's.
class BuilderUpgradesConfigurationParser : public UpgradePricesParser {
 public:
  BuilderUpgradesConfigurationParser() : UpgradePricesParser("BuilderUpgradesConfigurationParser") {}
};

}  // namespace game
