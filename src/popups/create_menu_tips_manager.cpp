#include "popups/create_menu_tips_manager.h"

#include "data/assets/rz_resouces_path.h"
#include "popups/item_show_tips.h"
#include "shell/main.h"
#include "shell/overlays/create_show_msg_manager.h"

namespace game {

void CreateMenuTipsManager::CreateTipsByName(ShowTipsType type, int itemId, int count, bool isEquipped) {
  if (type == ShowTipsType::ShowItemTips) CreateItemShowTips(itemId, count, isEquipped);
}

void CreateMenuTipsManager::CreateItemShowTips(int itemId, int count, bool isEquipped) {
  auto& tips = Instance().tipsDicPool["ItemShowTips"];
  if (!tips) {
    engine::SceneObject* original =
        CreateShowMsgManager::LoadTemplate(RZResoucesPath::MODULE_MENUTIPS_PATH, "ItemShowTips");
    if (!original) return;
    tips = engine::Instantiate(*original, &Main::MainUI());
  }
  tips->SetLastSibling();
  tips->Get<ItemShowTips>()->Open(itemId, count, isEquipped);
}

}  // namespace game
