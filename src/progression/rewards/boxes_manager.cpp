#include "progression/rewards/boxes_manager.h"

#include "data/items/rz_item_mgr.h"
#include "shell/main.h"

namespace game {

namespace {
constexpr int kRaccoonBoxItem = 910002;
}

int BoxesManager::GetBoxAmountByType(RZBoxType type) const {
  return type == RZBoxType::RaccoonBox ? Main::Instance().rzItemMgr->GetItemInfo(kRaccoonBoxItem).Count : 0;
}

bool BoxesManager::AddRaccoonBox(int amount, const std::string& /*getType*/) {
  const int held = GetBoxAmountByType(RZBoxType::RaccoonBox);
  if (amount <= 0 || held >= GetMaxRaccoonBoxCount()) return false;
  engine::Unbuilt("the report of an earned box");
  Main::Instance().rzItemMgr->RefreshItemCount(kRaccoonBoxItem, std::min(held + amount, GetMaxRaccoonBoxCount()));
  return true;
}

}  // namespace game
