/*
 * Lists what a single draw can yield. OnAwake follows the shop's Once row to its lottery box, the
 * box to its groups and each group to its prizes, and adds a cell for each prize. The state itself
 * just goes back or opens the tips screen.
 */
#include "shops/arena/ziz_shop_des_state.h"

#include "characters/items/reward_item_node.h"
#include "data/config/shop_tables.h"
#include "engine/objects/scene_object.h"
#include "shell/actions/game_action_button.h"
#include "shell/lists/cells.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"
#include "shops/arena/ziz_shop_manager.h"
#include "shops/enums.h"

namespace game {

CLASS(ZIZShopDesUIController).MustBind();

void ZIZShopDesState::OnAction(GameAction action, const Value&) {
  if (action == GameAction::Close || action == GameAction::BackButton) GoBack();
  if (action == GameAction::ShowTips) ChangeState(GameStates::ZIZShopPRTips);
}

void ZIZShopDesUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_ButtonBack", m_ButtonBack)("m_ButtonLotteryTips", m_ButtonLotteryTips)("m_ListRoot", m_ListRoot);
  f("m_ItemPrefab", m_ItemPrefab);
}

void ZIZShopDesUIController::OnAwake() {
  m_ButtonBack->RegisterClick(*gameStateManager, GameAction::Close);
  m_ButtonLotteryTips->RegisterClick(*gameStateManager, GameAction::ShowTips);
  const GameLottey* box = GameLotteyMgr::Find(ZIZShopManager::GetZIZShopData(int(ShopLotteryType::Once)).LotteryId);
  // A lottery id without a box leaves the list empty; a missing shop row would already have thrown
  // in GetZIZShopData.
  if (!box) return;
  for (int group : box->groups)
    for (const GameCage& prize : GameCageMgr::OfType(group))
      AddCell<RewardItemNode>(*m_ListRoot, *m_ItemPrefab).Init(prize.itemId, prize.amount, false);
}

}  // namespace game
