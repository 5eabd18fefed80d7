/*
 * Makes a draw while the popup loads and then shows what came out. OnLoad reads the shop row's id
 * from the data, lets ZIZShopManager pay and draw, and hands the items to Init, which sets up the
 * buttons and starts Reveal. By the time the first item appears the draw is already paid for and
 * saved, so closing the popup early loses nothing.
 */
#include "shops/arena/ziz_shop_lottery_rewards_state.h"

#include "characters/items/reward_item_node.h"
#include "engine/interface/image.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "shell/actions/game_action_button.h"
#include "shell/lists/cells.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shops/arena/ziz_shop_manager.h"
#include "shops/arena/ziz_shop_state.h"
#include "shops/enums.h"

namespace game {

CLASS(ZIZShopLotteryRewardsUIController).MustBind();

void ZIZShopLotteryRewardsState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  const auto* type = data.As<ShopLotteryType>();
  // The id may come as the enum or as a plain int, which is what ZIZShopState sends. Anything else
  // becomes 0, which draws nothing and shows an empty list.
  const int configId = type ? int(*type) : data.As<int>() ? *data.As<int>() : 0;
  Screen().Init(configId == 0 ? ItemPairs() : Main::Instance().zizShopManager->TryLottery(configId), configId);
}

void ZIZShopLotteryRewardsState::OnAction(GameAction action, const Value&) {
  const bool drawsAgain = action == GameAction::LotteryOnce || action == GameAction::LotteryFive;
  if (!drawsAgain && action != GameAction::Confirm && action != GameAction::BackButton) return;
  // The popup closes before the shop gets the action, so a further draw goes through the same
  // price check and chest animation as the first.
  gameStateManager->CloseAndChangeState(&gameStateManager->StateOf<ZIZShopState>());
  if (drawsAgain) gameStateManager->StateOf<ZIZShopState>().OnAction(action, {});
}

void ZIZShopLotteryRewardsUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_ButtonLotteryOnce", m_ButtonLotteryOnce)("m_ButtonLotteryFive", m_ButtonLotteryFive);
  f("m_ButtonConfirm", m_ButtonConfirm)("m_ImageLotteryOnce", m_ImageLotteryOnce);
  f("m_ImageLotteryFive", m_ImageLotteryFive)("m_TextLotteryOnce", m_TextLotteryOnce);
  f("m_TextLotteryFive", m_TextLotteryFive)("m_ListRoot", m_ListRoot)("m_ItemPrefab", m_ItemPrefab);
}

void ZIZShopLotteryRewardsUIController::Init(const ItemPairs& rewards, int configId) {
  m_ButtonLotteryOnce->Node().SetActive(configId == int(ShopLotteryType::Once));
  m_ButtonLotteryFive->Node().SetActive(configId == int(ShopLotteryType::Five));
  ShowDrawPrice(ShopLotteryType::Once, *m_ImageLotteryOnce, *m_TextLotteryOnce);
  ShowDrawPrice(ShopLotteryType::Five, *m_ImageLotteryFive, *m_TextLotteryFive);
  m_ButtonConfirm->RegisterClick(*gameStateManager, GameAction::Confirm);
  m_ButtonLotteryOnce->RegisterClick(*gameStateManager, GameAction::LotteryOnce);
  m_ButtonLotteryFive->RegisterClick(*gameStateManager, GameAction::LotteryFive);
  StartRoutine(Reveal(rewards));
}

// Takes its own copy of the rewards, because the caller's list is gone before the first wait ends.
// The first item comes after 0.24 seconds, the second after 0.36.
engine::Routine ZIZShopLotteryRewardsUIController::Reveal(ItemPairs rewards) {
  constexpr float kApart = 0.12f;  // seconds
  co_await engine::Seconds{kApart};
  for (const ItemPair& reward : rewards) {
    co_await engine::Seconds{kApart};
    AddCell<RewardItemNode>(*m_ListRoot, *m_ItemPrefab).Init(reward[0], reward[1], false);
  }
}

}  // namespace game
