// Gifts, lotteries, and the screen on which their chests open.
#include <set>

#include "data/config/shop_tables.h"
#include "data/save/game_data_manager.h"
#include "popups/alert_common_reward_state.h"
#include "popups/ziz_shop_lottery_state.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state.h"
#include "shops/popup_game.h"

namespace game {
namespace {

constexpr int kGold = 2;
constexpr int kGoldRain = 920001;
constexpr int kShield = 920004;
constexpr int kStorm = 920008;
constexpr int kSmallBox = 910001;   // 150 gold and 2 skills
constexpr int kMiddleBox = 910002;  // 400 gold, 2 shields, 2 gems
constexpr int kWeaponBox = 910007;  // one of: 10 shields, 6 storms, 6 quilted linings

class Chests : public PopupGame {
 protected:
  // Waits for the chest of that node to open, and closes the list of what it held.
  void TakeChest(const std::string& chest) {
    Frames(2);
    ASSERT_EQ(Player::State(), "ZIZShopLottery");
    EXPECT_TRUE(Player::Find(chest)) << chest;
    ASSERT_TRUE(WaitForState("AlertCommonReward"));
    player.Tap("BoxPanel/m_Close");
  }
};

TEST_F(Chests, BoxesThatArriveTogetherOpenInTurnEachInItsOwnSize) {
  const int gold = Count(kGold);
  Give(kSmallBox, 2);
  Give(kMiddleBox, 1);
  Wait(1);
  EXPECT_EQ(Count(kGold), gold) << "nothing before the chest is open";
  TakeChest("m_LotteryEffect3");
  EXPECT_EQ(Count(kGold), gold + 150);
  TakeChest("m_LotteryEffect3");
  TakeChest("m_LotteryEffect2");
  EXPECT_EQ(Player::State(), "Home");
  EXPECT_EQ(Count(kGold), gold + 700);
  EXPECT_EQ(Count(kGoldRain), 4);
}

TEST_F(Chests, QueuedLotteriesAllOpenAndThenAnswerOnce) {
  const int gold = Count(kGold);
  std::vector<int> answers;
  Treasure().TryOpenGameLotteys(kSmallBox, 2,
                                {&States(), [&](const engine::Value& data) { answers.push_back(data.Or(0)); }}, 7);
  TakeChest("m_LotteryEffect3");
  EXPECT_TRUE(answers.empty());
  TakeChest("m_LotteryEffect3");
  EXPECT_EQ(answers, std::vector{7});
  EXPECT_EQ(Player::State(), "Home");
  EXPECT_GE(Count(kGold), gold + 80) << "each box holds at least 40";

  Popups().ShowOpenLotteryBox(kMiddleBox);
  Popups().ShowOpenLotteryBox(1001);  // no item has that id
  TakeChest("m_LotteryEffect2");
  TakeChest("m_LotteryEffect1");
  EXPECT_EQ(Player::State(), "Home");
  EXPECT_EQ(answers.size(), 1u);
}

TEST_F(Chests, ABoxWithinAGiftWaitsForItsListToBeClosed) {
  GameGiftMgr::Find(kMiddleBox)->rewards = {{kSmallBox, 1}};
  Give(kMiddleBox, 1);
  TakeChest("m_LotteryEffect2");
  TakeChest("m_LotteryEffect3");
  EXPECT_EQ(Player::State(), "Home");
  EXPECT_EQ(Count(kGoldRain), 2);
}

TEST_F(Chests, ABoxWithinAPlainListOpensOverItAndIsListedNext) {
  GameGiftMgr::Find(kMiddleBox)->rewards = {{kSmallBox, 1}};
  Treasure().TryOpenGameGift(kMiddleBox, CommonRewardUIType::CommonPanel);
  ASSERT_EQ(Player::State(), "ZIZShopLottery");
  ASSERT_TRUE(WaitForState("AlertCommonReward"));
  EXPECT_EQ(Player::TextOf("Content2/m_NameLable"), "X1");
  player.Tap("m_Close2");
  Wait(0.6);
  EXPECT_EQ(Player::TextOf("Content2/m_NameLable"), "X150");
  player.Tap("m_Close2");
  EXPECT_EQ(Player::State(), "Home");
}

TEST_F(Chests, AGiftThatShowsNothingStillLeadsBack) {
  GameGiftMgr::Find(kSmallBox)->rewardType = 0;
  Give(kSmallBox, 2);
  Wait(5.5);
  EXPECT_EQ(Player::State(), "Home");
}

TEST_F(Chests, AGiftWithAChoiceStaysUntilHeHasChosen) {
  Give(kWeaponBox, 1);
  ASSERT_TRUE(WaitForState("AlertSelectReward"));
  Kill();
  EnterHub();
  Give(kWeaponBox, 1);
  ASSERT_TRUE(WaitForState("AlertSelectReward"));
  player.Tap("m_ListRoot/m_Item[2]");
  player.Tap("m_CancelButton");
  ASSERT_TRUE(WaitForState("AlertSelectReward"));
  player.Tap("m_ListRoot/m_Item[1]");
  player.Tap("m_ConfirmButton");
  Frames();
  Kill();
  EnterHub();
  EXPECT_EQ(Count(kShield), 10);
  EXPECT_EQ(Count(kStorm), 0);

  Give(kSmallBox, 1);
  ASSERT_TRUE(WaitForState("AlertSelectReward")) << "the cancelled one comes again";
  player.Tap("m_ListRoot/m_Item[2]");
  player.Tap("m_ConfirmButton");
  ASSERT_TRUE(WaitForState("AlertCommonReward"));
  player.Tap("m_Close2");
  TakeChest("m_LotteryEffect3");
  EXPECT_EQ(Player::State(), "Home");
  EXPECT_EQ(Count(kStorm), 6);
  EXPECT_FALSE(States().StateOf<ZIZShopLotteryState>().HasChests());
}

TEST_F(Chests, RewardsThatAreGrantedAlreadyAreOnlyShown) {
  const int gold = Count(kGold);
  Popups().PlayerEffect({{kGold, 5}});
  ASSERT_TRUE(WaitForState("AlertCommonReward"));
  EXPECT_FALSE(Player::Find("m_Video"));
  player.Tap("m_Close");
  EXPECT_EQ(Player::State(), "Home");
  EXPECT_EQ(Count(kGold), gold);
}

TEST_F(Chests, ARunsBoxesOpenBetweenItsEndAndItsResult) {
  States().FireAction(GameAction::Go);
  ASSERT_TRUE(WaitForState("Runner"));
  Give(kMiddleBox, 1);
  EXPECT_EQ(Player::State(), "Runner");
  Main::Instance().runnerManager->runnerStateData->BossBox = {1};
  States().StateOf<RunnerState>().TryToEndGame(false);
  TakeChest("m_LotteryEffect2");
  TakeChest("m_LotteryEffect3");
  EXPECT_EQ(Player::State(), "GameOver");
  EXPECT_EQ(States().ActiveStates.size(), 1u);
}

TEST_F(Chests, WhatIsLeftUnopenedWhenTheAppEndsOpensAfterTheNextRun) {
  const auto run = [this](const std::vector<int>& bossBoxes) {
    States().FireAction(GameAction::Go);
    ASSERT_TRUE(WaitForState("Runner"));
    Main::Instance().runnerManager->runnerStateData->BossBox = bossBoxes;
    States().StateOf<RunnerState>().TryToEndGame(false);
  };
  run({1, 1});
  TakeChest("m_LotteryEffect3");
  Kill();
  EnterHub();
  Give(kMiddleBox, 1);
  GameDataManager::SaveAll();
  Kill();
  EnterHub();
  run({});
  TakeChest("m_LotteryEffect3");
  TakeChest("m_LotteryEffect2");
  EXPECT_EQ(Player::State(), "GameOver");
  Kill();
  EnterHub();
  EXPECT_FALSE(States().StateOf<ZIZShopLotteryState>().HasChests());
}

TEST_F(Chests, ASkinThatHeOwnsBecomesGold) {
  constexpr int kPimmi = 800031;
  const int gold = Count(kGold);
  GameGiftMgr::Find(kSmallBox)->rewards = {{kPimmi, 1}};
  Treasure().TryOpenGameGift(kSmallBox, CommonRewardUIType::CommonPanel);
  EXPECT_EQ(Count(kGold), gold);
  EXPECT_TRUE(Main::Instance().rzItemMgr->CheckIsHaveItemById(kPimmi));
  Treasure().TryOpenGameGift(kSmallBox, CommonRewardUIType::CommonPanel);
  EXPECT_EQ(Count(kGold), gold + 1000);
}

TEST_F(Chests, ASkinThatHeOwnsIsSignedInForGold) {
  constexpr int kFirstSkin = 800001;
  const int gold = Count(kGold);
  UserPrefs::Remove("DailySignIn.lastDay");
  SignInDataMgr::Find(2)->award = {{kFirstSkin, 1}};  // the first one is taken
  player.Open("SignIn", {});
  player.Tap("SignIn/m_SignBtn");
  EXPECT_EQ(Count(kGold), gold + 1000);
}

TEST_F(Chests, ADrawScalesItsCountsAndMergesOnRequest) {
  GameLottey& lottery = *GameLotteyMgr::Find(kSmallBox);
  lottery.groups = {1, 5};
  lottery.cnt = {{1, 3}, {3, 3}};
  *GameCageMgr::Find(1) = {1, 1, kGold, 1, 150};
  GameCageMgr::Find(2)->weight = 0;
  GameCageMgr::Find(18)->weight = 0;
  *GameCageMgr::Find(19) = {19, 5, kGoldRain, 1, 10};
  std::set<ItemPairs> seen;
  for (int i = 0; i < 40; ++i) seen.insert(TreasureState::GetGameLotteyRandomRewards(kSmallBox));
  EXPECT_EQ(seen, (std::set<ItemPairs>{{{kGold, 2}, {kGoldRain, 1}}, {{kGold, 3}, {kGoldRain, 1}}}));

  const std::vector three(3, kSmallBox);
  EXPECT_EQ(Treasure().TryOpenGameLottey(three, GameItemChangedReason::GM, false).size(), 6u);
  const ItemPairs merged = Treasure().TryOpenGameLottey(three, GameItemChangedReason::GM, true);
  ASSERT_EQ(merged.size(), 2u);
  EXPECT_EQ(merged[1], (ItemPair{kGoldRain, 3}));
  EXPECT_EQ(Count(kGoldRain), 6);
}

TEST_F(Chests, WhatTheTablesLackGivesNothing) {
  EXPECT_TRUE(Treasure().TryOpenGameLottey(std::vector{77}, GameItemChangedReason::GM, false).empty());
  EXPECT_TRUE(Logged("GameLottey 宝箱表不存在该数据 Id=77"));
  GameLotteyMgr::Find(kSmallBox)->cnt.pop_back();
  EXPECT_TRUE(TreasureState::GetGameLotteyRandomRewards(kSmallBox).empty());
  EXPECT_TRUE(Logged("cnt与groups长度不一致 ID=910001"));
  EXPECT_THROW(Popups().ShowOpenLotteryBox({kMiddleBox, 77}), std::out_of_range);
  EXPECT_THROW(Treasure().TryOpenGameGift(77, CommonRewardUIType::BoxPanel), std::out_of_range);
  EXPECT_EQ(Player::State(), "Home");
}

}  // namespace
}  // namespace game
