#include <gmock/gmock.h>

#include "data/backend/boxes_config.h"
#include "data/config/tables.h"
#include "data/test_data.h"
#include "engine/text/json.h"
#include "progression/rewards/gadgets_manager.h"
#include "progression/rewards/reward_config.h"
#include "shell/test_game.h"

namespace game {
namespace {

using engine::Json;

TEST(GuideTables, DeadEndsAreRefused) {
  TestGame game;
  game.Frames(3);
  const struct {
    const char* table;
    int id;
    const char *column, *value, *fault;
    int faultIn = 0;  // the step that is blamed for its branch
  } cases[] = {
      {"MainGuideData", 6, "EndBranch", "5", "must be its Id"},
      {"MainGuideData", 2, "FinishMission", "0", "must be its Id"},
      {"MainGuideData", 7, "NeedReplay", "[]", "needs NeedReplay"},
      {"MainGuideData", 5, "NeedReplay", "[51]", "replay a tip"},
      {"MainGuideData", 19, "NeedReplay", "[201]", "tap on the suit"},
      {"MainGuideData", 10, "Branch", "[62]", "another step has the branch"},
      {"MainGuideData", 3, "OpenPanel", "[7]", "fell before the raccoon"},
      {"MainGuideData", 8, "SkipStep", "0", "SkipStep 11"},
      {"MainGuideData", 9, "MissionFinishId", "1", "only step 8"},
      {"BranchGuideData", 31, "Type", "2", "begin with a tip", 3},
      {"BranchGuideData", 81, "Force", "0", "Force must be 1"},
      {"BranchGuideData", 41, "DelaySeconds", "0", "1 to 999"},
      {"BranchGuideData", 121, "UnlockSys", "0", "UnlockSys 2", 12},
  };
  Json document = ShippedTables();
  for (const auto& c : cases)
    for (Json& row : document.Find("DefaultGridConfiguration")->Find(c.table)->Find(c.table)->GetItems())
      if (row["Id"].AsInteger() == c.id) row.Set(c.column, Json::Parse(c.value));
  EXPECT_FALSE(InstallTables(document, kShippedTables, true, FindTableFaults));
  const std::string faults = game.Errors();
  for (const auto& c : cases)
    EXPECT_THAT(faults,
                testing::ContainsRegex("Id " + std::to_string(c.faultIn ? c.faultIn : c.id) + ":[^\n]*" + c.fault));
}

RZBoxsRewardItem Candidate(RZRewardType type, int round, int priority, int weight, const char* skin = "") {
  return {{type, 7, skin}, round, priority, weight};
}

TEST(BoxDraw, GivesNoKindTwiceAndNoSkinThatIsOwned) {
  using enum RZRewardType;
  const struct {
    const char* name;
    RZRewardBoxsConfig::Rewards items;
    std::vector<RZRewardType> expected;
  } cases[] = {
      {"gold in two rounds",
       {Candidate(Coins, 1, 1, 1), Candidate(Coins, 2, 1, 999), Candidate(Gems, 2, 1, 1)},
       {Coins, Gems}},
      {"the skin he wears", {Candidate(Gems, 1, 2, 1), Candidate(Skin, 1, 1, 50, "800001")}, {Gems}},
      {"the first priority", {Candidate(Gems, 1, 2, 999), Candidate(Token, 1, 1, 1)}, {Token}},
      {"no weight", {Candidate(Coins, 1, 1, 0), Candidate(Gems, 1, 2, 1), Candidate(Token, 2, 1, 0)}, {Gems}},
      {"beyond the last round", {Candidate(Coins, 3, 1, 1)}, {}},
  };
  TestData game;
  game.EnterGame();
  for (const auto& c : cases) {
    RZRewardBoxsConfig table;
    table.RandomTimes = 2;
    table.Items = c.items;
    table.Init(RZBoxType::Premium);
    const int gems = game.Items().GetCurrency(ItemType::Gems);
    std::vector<RZRewardType> drawn;
    for (const auto& reward : table.GetRewardListByBox(game.Items(), GameItemChangedReason::BoxPremium))
      drawn.push_back(reward.Type);
    EXPECT_EQ(drawn, c.expected) << c.name;
    EXPECT_EQ(game.Items().GetCurrency(ItemType::Gems), gems + 7 * std::ranges::count(drawn, Gems)) << c.name;
  }
}

TEST(RewardConfig, DrawsEachKindOnceAndDoublesAllButPartsOfSkins) {
  TestData game;
  BoxRewardConfig box;
  box.AddItem({RewardType::Coins, 10, 900});
  box.AddItem({RewardType::Gems, 3, 900});
  box.AddSkinItem({{RewardType::SkinPart, 1, 1}, "Bodo", SkinPartType::HeadAddon});
  box.Reset({RewardType::Gems});
  RewardConfig::ForceSkinPartIfAvailable() = true;
  const auto drawn = box.GetBoxItems(3, true);
  ASSERT_EQ(drawn.size(), 2u);
  EXPECT_EQ(drawn[0].Amount, 1);
  EXPECT_EQ(drawn[1].Amount, 20);
  EXPECT_THROW(BountyBoxesConfigurationParser::FromJson(Json::Parse(R"([{"p":"1","r":{"a":"-1"}}])"), box),
               std::invalid_argument);
}

TEST(Gadgets, OnlyTheJetBikeHasAPriceAndAName) {
  const GadgetsManager gadgets;
  EXPECT_EQ(gadgets.GetGadgetPrices(GadgetType::JetBike).Price, 20);
  EXPECT_THROW(gadgets.GetGadgetPrices(GadgetType::AirShip), std::out_of_range);
  EXPECT_THROW(GadgetsManager::GetGadgetTypeName(GadgetType::AirShip), std::invalid_argument);
}

}  // namespace
}  // namespace game
