#include "shell/overlays/coin_change_ani_controller.h"

#include "data/items/rz_item_mgr.h"
#include "foundation/events/common_events.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"

namespace game {

void CoinChangeAniController::Init() {
  if (!isInit) TakeBalances();
}

void CoinChangeAniController::TakeBalances() {
  auto& items = *Main::Instance().rzItemMgr;
  UpdateData(items.GetCurrency(ItemType::Gold), items.GetCurrency(ItemType::Token), items.GetCurrency(ItemType::Gems));
  if (std::exchange(isInit, true)) return;
  Main::Instance().eventBus->AddListener(CommonEvents::RZ_ITEM_DATA_CHANGE,
                                         {this, &CoinChangeAniController::OnItemChanged});
}

void CoinChangeAniController::OnItemChanged(const engine::Value&) {
  auto& items = *Main::Instance().rzItemMgr;
  UpdateData(std::min(last_Coin, items.GetCurrency(ItemType::Gold)),
             std::min(last_Token, items.GetCurrency(ItemType::Token)),
             std::min(last_Gems, items.GetCurrency(ItemType::Gems)));
}

}  // namespace game
