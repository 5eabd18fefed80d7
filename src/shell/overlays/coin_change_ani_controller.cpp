#include "shell/overlays/coin_change_ani_controller.h"

#include "data/items/rz_item_mgr.h"
#include "shell/main.h"

namespace game {

void CoinChangeAniController::Init() {
  if (std::exchange(isInit, true)) return;
  auto& items = *Main::Instance().rzItemMgr;
  UpdateData(items.GetCurrency(ItemType::Gold), items.GetCurrency(ItemType::Token), items.GetCurrency(ItemType::Gems));
}

}  // namespace game
