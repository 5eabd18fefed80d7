#pragma once
#include <optional>
#include <string>
#include <vector>

#include "data/config/table.h"
#include "data/enums.h"
#include "shell/states/base_game_state.h"
#include "shops/enums.h"

namespace game {

// The popup hub: every feature opens its popups here, by gameStateManager->StateOf<AlertState>(). It is never entered
// itself. A popup opens over the current state, and enters that state again, without data, when it closes.
class AlertState : public BaseGameState {
 public:
  using Answer = engine::Delegate<void(bool)>;  // true for OK; called when the dialog has closed

  using BaseGameState::BaseGameState;

  // --- Questions and messages. For `time` seconds OK counts down and can't be pressed. ---
  void ShowDialog(const std::optional<std::string>& title, const std::string& content, Answer method,
                  bool showCancelButton = true, int time = 0);
  void ShowDialog(const std::string& content, Answer method, bool showCancelButton = true, int time = 0);
  void ShowNotEnoughDiamonds();                          // a toast: too few magatama
  bool ShowCurrencyNotEnough(ItemType type, int count);  // the same for magatama; false for what it can't tell
  bool ShowItemConversion(const ItemPair& item);         // offers to buy what is missing; false when it can't be bought
  bool ShowItemConversion(int itemId, int count) { return ShowItemConversion(ItemPair{itemId, count}); }
  void ShowNetTip();

  // --- Rewards. These only show: the caller grants. An open reward popup takes further ones into its list. ---
  void ShowReward(const ItemPairs& rewards, CommonRewardUIType type, bool showVideo, bool isShowFadeOutMask = false);
  void ShowReward(const ItemPair& reward, bool showVideo);
  void ShowReward(int itemId, int count, bool showVideo) { ShowReward(ItemPair{itemId, count}, showVideo); }
  void RewardCloseCallBack(engine::Delegate<void()> callback);  // once, when the player next closes that popup
  // Nothing opens when there are too few to choose from. Cancelling doesn't call the method.
  void ShowSelectReward(int selectNum, const ItemPairs& rewards, engine::Delegate<void(const ItemPairs&)> method);
  void ShowPrizeReward(int itemId);
  void ShowFunOpen(int featureId);

  // --- Chests. They open one after the other, and grant at the end of their animation. Unknown ids throw. ---
  bool ShowOpenLotteryBox(int lotteryId) { return ShowOpenLotteryBox(std::vector{lotteryId}); }
  bool ShowOpenLotteryBox(const std::vector<int>& lotteryIds);  // all in one chest
  bool ShowOpenShopLotteryBox(ShopLotteryType type) { return ShowOpenShopLotteryBox(int(type)); }
  bool ShowOpenShopLotteryBox(int configId);
  // During a run it only waits, until the chest screen is next entered.
  void ShowOpenGiftBox(int itemId, engine::Delegate<void()> onGranted = {});
  // `state` is where the chest screen goes afterwards; null for the current one.
  void ChangePreState(BaseGameState* state);
  void PlayerEffect(const ItemPairs& reward, BaseGameState* state = nullptr);  // a chest for what is granted already
  void OpenLotteryBoxAndAward(const std::vector<int>& lotteryIds, const ItemPair& award);

 private:
  void QueueLottery(bool isArenaDraw, const std::vector<int>& ids);
  BaseGameState* OrCurrent(BaseGameState* state) const;
};

}  // namespace game
