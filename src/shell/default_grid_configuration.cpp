/*
 * Ties the authored settings to their members and checks some of the values after loading. OnLoad
 * judges the members that Describe filled, and goes back to the raw document only for the line
 * that a report should name. It reports what breaks a rule and corrects nothing itself. Init is a
 * step of its own, which prepares the boxes and the repairs.
 */
#include "shell/default_grid_configuration.h"

#include "engine/content/template_reader.h"

namespace game {

CLASS(DefaultGridConfiguration);

void DefaultGridConfiguration::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("BoxesManagerConfig", boxesManagerConfig);
  f("RewardedVideoConfig", rewardedVideoConfig)("BuilderUpgradeConfig", builderUpgradeConfig);
  f("RandomRewardVideoConfig", randomRewardVideoConfig)("SkinPurchaseConfig", skinPurchaseConfig);
}

void DefaultGridConfiguration::OnLoad() {
  const engine::Json* document = engine::ContentDocument("settings/grid");
  // Without the document there are no lines to point at, so nothing is checked.
  if (!document) return;
  const engine::Json& boxes = (*document)["BoxesManagerConfig"];
  const auto require = [&](bool holds, const engine::Json& at, const char* place, const char* rule) {
    if (!holds) engine::ReportContent("settings/grid.json", at.Line(), place, rule);
  };

  const RZBoxesParametersConfig& box = boxesManagerConfig.BoxesParametersConfig;
  require(box.RaccoonsPerBox > 0, boxes["BoxesParametersConfig"], "RaccoonsPerBox", "must be more than 0");
  for (int price : {box.RaccoonBoxPrice, box.OpenNowPrice, box.PremiumBoxPrice})
    require(price >= 0, boxes["BoxesParametersConfig"], "a price", "can't be below 0");
  const std::pair<const char*, const RZRewardBoxsConfig*> kinds[] = {
      {"FreeBoxRewardConfig", &boxesManagerConfig.FreeBoxRewardConfig},
      {"RaccoonBoxRewardConfig", &boxesManagerConfig.RaccoonBoxRewardConfig},
      {"PremiumBoxRewardConfig", &boxesManagerConfig.PremiumBoxRewardConfig}};
  for (const auto& [name, kind] : kinds) {
    // Rounds count from 1 up to and including RandomTimes: with RandomTimes 2 and items for round
    // 1 alone, there is one report, for round 2. With RandomTimes 0 no item is asked for.
    for (int round = 1; round <= kind->RandomTimes; ++round) {
      const bool gives = std::ranges::any_of(
          kind->Items, [&](const RZBoxsRewardItem& item) { return item.Round == round && item.Probability > 0; });
      require(gives, boxes[name], name, "each round needs an item with a Probability above 0");
    }
  }
  const auto& repairs = builderUpgradeConfig.BuilderUpgradeDatas;
  const engine::Json& rows = (*document)["BuilderUpgradeConfig"]["BuilderUpgradeDatas"];
  for (size_t i = 0; i < repairs.size(); ++i)
    require(repairs[i].UpgradePrice > 0, rows[int(i)], "UpgradePrice", "a repair must cost something");
}

void DefaultGridConfiguration::Init() {
  boxesManagerConfig.Init();
  builderUpgradeConfig.Init();
}

}  // namespace game
