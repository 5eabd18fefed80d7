/*
 * Works out what a count of items costs at the row's ratio, then takes that price and adds the
 * items, with one save after both.
 */
#include "characters/items/item_conversion.h"

#include <cmath>

#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "popups/alert_state.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

int ConversionPrice(const ItemPro& ratio, int count) {
  constexpr double kLastBits = 1e-7;  // in binary fractions 0.07 × 100 is a little more than 7
  // For 0.07 × 100 plain rounding up would give 8; less the last bits it gives 7. A true fraction
  // still rounds up: 0.07 × 101 = 7.07 costs 8.
  return int(std::ceil(ratio.pro * count - kLastBits));
}

bool TryConvertItem(const ItemPro& ratio, int count) {
  Main& root = Main::Instance();
  RZItemMgr& items = *root.rzItemMgr;
  const int price = ConversionPrice(ratio, count);
  if (!items.JudgeItemEnnough(ratio.objId, price)) {
    root.gameStateManager->StateOf<AlertState>().ShowCurrencyNotEnough(RZItemMgr::GetItemData(ratio.objId).type, price);
    return false;
  }
  items.SubItems(ratio.objId, price, GameItemChangedReason::ItemConversion);
  items.AddItems(ratio.Id, count, GameItemChangedReason::ItemConversion);
  GameDataManager::SaveAll();
  return true;
}

}  // namespace game
