#include "popups/reward_popup_state.h"
#include "progression/rewards/boxes_manager.h"
#include "progression/rewards/boxes_reward_state.h"
#include "progression/rewards/free_box_unlock_manager.h"
#include "shell/states/game_states.h"
#include "shell/text/image_text_controller.h"
#include "shops/popup_game.h"

namespace game {
namespace {

using Rewards = PopupGame;

TEST_F(Rewards, AnOpenedBoxCanCloseByItself) {
  player.Open("BountyBoxes", {});
  RZBoxsRewardItem coins;
  coins.Type = RZRewardType::Coins;
  States().ChangeState(GameStates::BoxesReward, engine::Value::Of(OpenBoxData{BoxType::Free, "auto", 0, {coins}}));
  static_cast<BoxesRewardUIController&>(*States().CurrentState->uiController).AutoExit();
  Wait(1.9);
  EXPECT_EQ(Player::State(), "BoxesReward");
  Wait(0.2);
  EXPECT_EQ(Player::State(), "BountyBoxes");
}

TEST_F(Rewards, ThePopupCountsItsBalanceUpAndCloses) {
  States().ChangeState(GameStates::RewardPopup, engine::Value::Of(RewardPopupData{{RewardType::Coins, 150}}));
  auto& screen = static_cast<RewardPopupUIController&>(*States().CurrentState->uiController);
  screen.InitCurrencyTexts(1000, 0, 0, 0, 0);
  const engine::Ref<ImageTextController> coins =
      screen.Node().Find("CoinSequence/CoinsText")->Get<ImageTextController>();
  Wait(1);
  EXPECT_GT(coins->GetCurrentValue(), 1000);
  EXPECT_LT(coins->GetCurrentValue(), 1150);
  Wait(1.1);
  EXPECT_EQ(coins->GetCurrentValue(), 1150);
  EXPECT_TRUE(WaitForState("Home"));
}

TEST_F(Rewards, AFreeBoxUnlocksOnceForEachDuration) {
  FreeBoxUnlockManager boxes;
  int unlocked = 0;
  boxes.OnUnlocked.Add(&boxes, [&](engine::DateTime) { ++unlocked; });
  boxes.SetConfiguration(30, 5);
  const auto start = engine::DateTime::FromUnixSeconds(1e9);
  boxes.MockedUtcNow = start;
  boxes.UnlockNextAfterUnlockDuration();
  for (auto [minutes, count] : {std::pair{29, 0}, {30, 1}, {59, 1}, {95, 3}}) {
    boxes.MockedUtcNow = start.AddSeconds(minutes * 60);
    for (int i = 0; i < 5; ++i) boxes.OnUpdate();
    EXPECT_EQ(unlocked, count) << minutes;
  }
  FreeBoxUnlockManager later;
  later.Init();
  EXPECT_EQ(later.NextUnlockTime, start.AddSeconds(120 * 60));
}

}  // namespace
}  // namespace game
