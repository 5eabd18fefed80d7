#include <gmock/gmock.h>

#include "data/backend/builder_upgrade_config.h"
#include "home/builder/rz_builder_data.h"
#include "home/builder/upgrade_prices_parser.h"
#include "home/gallery_builder/builder_performance_settings.h"
#include "home/town_game.h"
#include "progression/rewards/reward_video_configuration_parser.h"
#include "runner/effects/performance_manager.h"
#include "shell/default_grid_configuration.h"

namespace game {
namespace {

using testing::HasSubstr;

// As it comes out of the cache, from the second start on.
ItemConfig Remote(const std::string& document) {
  ItemConfig config;
  config.Data = engine::Json::Parse(WriteQuotedJson(engine::Json::Parse(document)));
  return config;
}

TEST(BuilderProgress, IsMadeUsableWhateverIsStored) {
  TownGame game;
  const std::string fresh =
      R"({"CurrentWorldIndex":0,"SelectedWorldIndex":0,"CurrentWorldState":1,"CurrentAttractionLevels":[{"Levels":[0,0,0,0]}]})";
  struct {
    std::string stored, loaded;
  } cases[] = {
      {"", fresh},
      {R"({"CurrentWorldIndex":1,"Sel)", fresh},
      {"[1]", fresh},
      {R"({"CurrentWorldIndex":1,"CurrentAttractionLevels":"all"})", fresh},
      {R"({"CurrentWorldIndex":-4,"SelectedWorldIndex":3,"CurrentWorldState":1})", fresh},
      {kSecondWorld, kSecondWorld},
      {R"({"CurrentWorldIndex":1,"CurrentAttractionLevels":[{"Levels":[9,-1,2]}]})",
       R"({"CurrentWorldIndex":1,"SelectedWorldIndex":0,"CurrentWorldState":0,)"
       R"("CurrentAttractionLevels":[{"Levels":[3,0,2,0]},{"Levels":[0,0,0,0,0]}]})"},
  };
  RZBuilderLogic& logic = *game.Builder().BuilderLogic;
  for (auto& c : cases) {
    SCOPED_TRACE(c.stored);
    UserPrefs::SetString(RZBuilderLogic::PrefsBuilderState, c.stored);
    logic.LoadFromPrefs();
    EXPECT_EQ(logic.State.ToJson(), c.loaded);
  }
  EXPECT_EQ(game.Errors(), "");
}

TEST(BuilderProgress, NeverLocksAWorldAgain) {
  TownGame game(kSecondWorld);
  BuilderManager& builder = game.Builder();
  builder.UnLockWorld(3);
  EXPECT_EQ(builder.GetCurrentAttractionLevels().size(), 4u);
  builder.UnLockWorld(1);
  EXPECT_EQ(builder.CurrentWorldIndex(), 3);
  EXPECT_EQ(builder.SelectedWorldIndex(), 1);
  EXPECT_EQ(builder.GetBuilderScore(), 24);
}

// A kill right after any save finds either all of it or nothing.
TEST(BuilderProgress, ARepairsPriceIsSavedWithTheMissionsProgress) {
  TownGame game;
  game.FinishMissions(3);  // the next one asks for repairs
  TownGame::SetGold(10'000);
  game.OpenBuilder();
  const std::string before = UserPrefs::GetString("MainMissionData");
  std::string saved;
  UserPrefs::OnBeforeSave().Add(&Main::Instance(), [&saved] {
    if (saved.empty() && Main::Instance().rzItemMgr->GetCurrency(ItemType::Gold) < 10'000)
      saved = UserPrefs::GetString("MainMissionData");
  });
  game.player.Tap("Upgrades/0/CoinsBtn");
  EXPECT_NE(saved, before);
  EXPECT_EQ(saved, UserPrefs::GetString("MainMissionData"));
}

TEST(BuilderProgress, OffersVideosUntilTheCapWithPausesBetween) {
  TownGame game(kSecondWorld);
  RZBuilderLogic& logic = *game.Builder().BuilderLogic;
  EXPECT_EQ(game.Builder().AttractionWithVideo(1), 2);  // the first of the two that wait for their last repair
  logic.SaveToBuilderVideoPrefs();
  logic.InitData(*logic.Data);
  EXPECT_EQ(game.Builder().AttractionWithVideo(1), -1);
  EXPECT_NEAR((logic.UpTimeVideoTime - engine::DateTime::Now()).TotalSeconds(), 600, 1);

  UserPrefs::SetString(RZBuilderLogic::PrefsBuilderStateCooldownTime, "some day");
  for (int watched : {24, 25}) {
    UserPrefs::SetInt(RZBuilderLogic::PrefsBuilderStateWatchVideoCount, watched);
    logic.InitData(*logic.Data);
    EXPECT_EQ(game.Builder().CheckIsCanShowVideo(), watched == 24);
  }
}

TEST(BuilderPrices, ComeFromTheBackendOnlyWhenAllOfThemAreSound) {
  TownGame game;
  Main& root = Main::Instance();
  ConfigDispatcher dispatcher;
  RZBuilderUpgradesConfigurationParser parser;
  parser.Init(*game.Builder().Data, *root.defaultGridConfiguration, dispatcher);
  const auto document = [](const std::string& members) {
    return Remote(R"([{"wN":1,"aN":1,"uN":1,"uP":7,"cId":"coins"},{"wN":5,"aN":2,"uN":1,"uP":500,"cId":"gems",)" +
                  members + "}]");
  };
  struct {
    const char *members, *reason;
  } refused[] = {
      {R"("uP":0)", "Price must be a positive value below 1.000.000. Value=0"},
      {R"("uP":1000000)", "Value=1000000"},
      {R"("uP":1e300)", "out of range"},
      {R"("cId":"Coins")", "Currency ID is not supported by Builder. Value=Coins"},
      {R"("wN":0)", "worldIndex=-1 worldsCount=5"},
      {R"("aN":6)", "attractionIndex=5 attractionsCount=5"},
      {R"("uN":6)", "levelIndex=5 levelsCount=5"},
      {R"("wN":4)", "Data mismatch, was 3, should be 4"},
  };
  for (auto& c : refused) {
    SCOPED_TRACE(c.members);
    parser.UpdateItemConfig(document(c.members));
    EXPECT_THAT(game.Errors(), HasSubstr(c.reason));
    EXPECT_EQ(parser.builderUpgradeConfig.GetUpgradeData(0, 0, 0)->UpgradePrice, 200);
  }

  parser.UpdateItemConfig(document(R"("vRE":true,"rVP":3)"));
  const BuilderUpgradeData* price = parser.builderUpgradeConfig.GetUpgradeData(4, 1, 0);
  ASSERT_TRUE(price);
  EXPECT_EQ(std::tuple(price->UpgradePrice, price->CurrencyId, price->VideoRewardEnabled, price->RewardedVideoPriority),
            std::tuple(500, "gems", true, 3));
  EXPECT_FALSE(parser.builderUpgradeConfig.HasUpgradeData(0, 1, 0));  // nothing of the old table stays
}

TEST(VideoLoot, IsDrawnByWeight) {
  TestGame game;
  const RandomRewardVideoConfig table{{{Rarity::Normal, 10}, {Rarity::Normal, 0}, {Rarity::Normal, 30}}};
  int drawn[3] = {};
  for (int i = 0; i < 4000; ++i) ++drawn[table.GetReward() - table.Items.data()];
  EXPECT_NEAR(drawn[0], 1000, 100);
  EXPECT_EQ(drawn[1], 0);
}

TEST(VideoLoot, FillsAWheelAroundTheSelectedItem) {
  TestGame game;
  const RandomRewardVideoConfig table{{{Rarity::Normal, 0}, {Rarity::Jackpot, 50}, {Rarity::Normal, 0}}};
  const RewardVideoItem *normal = &table.Items[0], *jackpot = &table.Items[1];
  for (int size : {0, 1, 2, 16}) {
    for (const RewardVideoItem* selected : {normal, jackpot}) {
      const auto wheel = table.GetDisplayRewards(size, *selected);
      EXPECT_EQ(std::ssize(wheel), size);
      EXPECT_EQ(std::ranges::count(wheel, selected) > 0, size > 0);
      EXPECT_EQ(std::ranges::count(wheel, jackpot), selected == jackpot && size > 0);
    }
  }
}

TEST(VideoLoot, FromTheBackendIsRefusedAsAWhole) {
  TownGame game;
  ConfigDispatcher dispatcher;
  RewardVideoConfigurationParser parser;
  parser.Init(*Main::Instance().defaultGridConfiguration, dispatcher);
  const std::string good = R"({"r":"jackpot","p":10000.5,"pRs":[{"t":"UNLOCK","a":2}]})";
  parser.UpdateItemConfig(Remote("[" + good + "]"));
  struct {
    const char *item, *reason;
  } refused[] = {
      {R"({"r":"epic","p":1})", "Rarity was incorrecty parsed."},
      {R"({"r":"normal","p":10001})", "Reward weight is out of bounds : 10001"},
      {R"({"r":"normal","p":1,"pRs":[{"a":0}]})", "Reward Amount out of bounds : Coins - 0"},
  };
  for (auto& c : refused) {
    parser.UpdateItemConfig(Remote("[" + good + "," + good + "," + c.item + "]"));
    EXPECT_THAT(game.Errors(), HasSubstr(c.reason));
    ASSERT_EQ(parser.Config.Items.size(), 1u);
  }
  EXPECT_EQ(parser.Config.JackpotItem()->Weight, 10000);
  EXPECT_EQ(parser.Config.JackpotItem()->Rewards.at(0).Type, RewardType::SkinPart);
}

TEST(BuilderDetail, FollowsTheQuality) {
  BuilderPerformanceSettings s;
  const auto switches = [&] {
    return std::vector<int>{s.ShowIdleEffects,
                            s.FullDetailedRaccoons,
                            s.ShowRaccoonsInHomeScene,
                            s.FullDetailedBuilderMaterial,
                            s.TransparentMaterialForClouds,
                            s.EnableSpecificMaterials,
                            s.LockedWorldCloudsAnimated,
                            s.KeepWorldsAssetsInMemory};
  };
  const std::pair<Quality, std::vector<int>> cases[] = {{Quality::High, {1, 1, 1, 1, 1, 1, 1, 0}},
                                                        {Quality::Low, {0, 0, 0, 0, 0, 0, 0, 0}},
                                                        {Quality::Mid, {1, 0, 1, 0, 1, 1, 1, 0}}};
  for (auto& [quality, expected] : cases) {
    s.SetDeviceQualityLevel(quality);
    EXPECT_EQ(switches(), expected);
  }
  EXPECT_ANY_THROW(s.SetDeviceQualityLevel(Quality::Undefined));
  EXPECT_EQ(switches(), cases[2].second);
}

}  // namespace
}  // namespace game
