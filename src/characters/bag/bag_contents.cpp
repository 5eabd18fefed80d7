#include "characters/bag/bag_contents.h"

#include "data/items/rz_item_mgr.h"
#include "foundation/logging/bl_log.h"
#include "shell/main.h"

namespace game {

std::vector<ItemData> GetEquipDatas() {
  const RZItemMgr& items = *Main::Instance().rzItemMgr;
  std::vector<ItemData> cells;
  for (const ItemInfo* stack : items.GetItemEquipInfos()) {  // all of them have a row of the items
    if (!equip_configMgr::Find(stack->Id)) {
      BlLog::Error("Equip id {0} not found in equip DataTable.", stack->Id);
      continue;
    }
    const bool isWorn = stack->Count > 0 && std::ranges::count(items.GetEquippedIDs(), stack->Id) > 0;
    if (isWorn) cells.push_back({stack->Id, 1, true});
    if (const int rest = stack->Count - int(isWorn); rest > 0) cells.push_back({stack->Id, rest});
  }
  std::ranges::stable_sort(cells, std::greater(), [](const ItemData& cell) {
    return std::tuple(cell.IsEquiped, RZItemMgr::GetItemData(cell.Id).quality, cell.Id);
  });
  return cells;
}

std::vector<ItemData> GetMaterialDatas() {
  std::vector<ItemData> cells;
  for (const ItemInfo* stack : Main::Instance().rzItemMgr->GetItemMaterialInfos())
    if (stack->Count > 0) cells.push_back({stack->Id, stack->Count});
  std::ranges::stable_sort(cells, std::greater(), &ItemData::Id);
  return cells;
}

}  // namespace game
