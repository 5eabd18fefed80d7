#include "characters/vi_vivor_skin_mgr.h"

#include "data/config/item_tables.h"
#include "data/save/net_mgr.h"
#include "engine/world.h"

namespace game {

bool ViVivorSkinMgr::BuyOrGetSkinConfigItem(int, int itemId, bool) {
  engine::Unbuilt("skins");
  return GameItemsDataMgr::Find(itemId) != nullptr;
}

SkinInfoType ViVivorSkinMgr::GetSkinInfoTypeBySkinId(int skinId) const {
  for (const SkinInfo& skin : NetMgr::Instance().m_body->skinInfo) if (skin.id == skinId) return skin.lockType;
  return SkinInfoType::None;
}

}  // namespace game
