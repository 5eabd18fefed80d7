// Where runs begin, and what they bring.
#include "runner/core/runner_manager.h"

#include <gtest/gtest.h>

#include "runner/marker_run.h"

namespace game {
namespace {

TEST(RunnerManager, CreditsWhatARunBrought) {
  MarkerRun test;
  int gold = test.Items().GetCurrency(ItemType::Gold);
  RunnerStateData& data = test.Runs().PrepareDataForRun(false);
  test.Runs().StartRun();
  data.GoldBarsCollected = 7;
  auto& tokens = Main::Instance().RZTokenCollectManager->Dic_TokenCollect;
  tokens["of a mission that is gone"] = 3;
  test.Errors();
  test.Runs().AddRewardsOnEndRun(false);
  test.Runs().EndRun();
  EXPECT_FALSE(test.Runs().InRunner);
  EXPECT_EQ(test.Items().GetCurrency(ItemType::Gold), gold + 7);
  EXPECT_NE(test.Errors().find("TokenId not in Map:"), std::string::npos);
  test.Runs().AddRewardsOnEndRun(true);  // for a video
  EXPECT_EQ(test.Items().GetCurrency(ItemType::Gold), gold + 14);
}

TEST(RunnerManager, AClockThatIsSetBackTakesNoTimeAway) {
  MarkerRun test;
  auto seconds = [&](double passed) {
    RunnerStateData& data = test.Runs().PrepareDataForRun(false);
    test.Runs().StartRun();
    test.clock.Advance(passed);
    test.Runs().EndRun();
    return data.CummulativeRunDuration;
  };
  int64_t before = seconds(59.9);
  EXPECT_EQ(before, 59);
  EXPECT_EQ(seconds(-3600), before);
}

TEST(RunnerManager, LevelsRunInTheirOwnStage) {
  MarkerRun test;
  Main& main = Main::Instance();
  main.RZGameMgr->CurrentRunnerType = RunnerType::Level;
  GameLevelData level;
  level.worldId = 1;
  level.stageName = "speed_16";
  level.levelBoss = true;
  main.gameLevelManager->currData = &level;
  RunnerStateData& data = test.Runs().PrepareDataForRun(false);
  EXPECT_EQ(data.StartWorld->World, Worlds::World1);
  EXPECT_EQ(data.StartStage->PlayerSpeed, 16);
  EXPECT_GT(data.totalLength, 400);
  EXPECT_FALSE(data.IsBossFightActive) << "no boss waits in that stage";
  EXPECT_EQ(data.PooledWorlds.size(), 1u);
  level.stageName = "none";
  EXPECT_THROW(test.Runs().PrepareDataForRun(false), std::exception);
}

TEST(RunnerManager, TheOfferOfGadgetsIsSetFromAfar) {
  MarkerRun test;
  const GetMoreGadgetsConfig& offer = test.Runs().getMoreGadgetsConfig;
  auto set = [&](const char* config) {
    test.Runs().UpdateGridConfig(engine::Json::Parse(std::string(R"({"ext": {"gE": {"rGC": )") + config + "}}}"));
  };
  set(R"({"t": "popup-video", "mSA": 2})");
  EXPECT_TRUE(offer.CanShowVideo && !offer.CanShowTokens);
  set(R"({"t": "no-popup"})");
  EXPECT_EQ(offer.MaxShowAmountPerSession, 2);
  set(R"({"t": "popup-tokens", "mSA": "3"})");
  EXPECT_EQ(offer.MaxShowAmountPerSession, 3);
  set(R"({"t": "popup-mixed"})");
  EXPECT_TRUE(offer.CanShowVideo && offer.CanShowTokens);
  EXPECT_FALSE(offer.CanShowPopup) << "what was switched off stays off";
  test.Runs().UpdateGridConfig(engine::Json());
  EXPECT_TRUE(offer.CanShowGadget);
}

TEST(RunnerAttributes, BonusesLastForTheRun) {
  MarkerRun test;
  RunnerAttributeMgr& attributes = *Main::Instance().runnerAttributeMgr;
  attributes.ResetAtt(false);
  int base = attributes.InGameHp();
  EXPECT_TRUE(attributes.AddTempHp(18));
  EXPECT_TRUE(attributes.AddTempHp(10)) << "the last one may go past the limit";
  EXPECT_FALSE(attributes.AddTempHp(1));
  EXPECT_EQ(attributes.MaxGameHp(), base + 28);
  attributes.RunningBeHit(3);
  EXPECT_EQ(attributes.InGameHp(), base + 3);
  attributes.RunningBeHit(-base - 5);
  EXPECT_EQ(attributes.InGameHp(), 0);
  attributes.RunningBeHit(2);
  attributes.ResetAtt(true);
  EXPECT_EQ(attributes.InGameHp(), base + 28);
  EXPECT_EQ(attributes.MaxGameHp(), base + 28);
  attributes.ResetAtt(false);
  EXPECT_EQ(attributes.MaxGameHp(), base);
}

}  // namespace
}  // namespace game
