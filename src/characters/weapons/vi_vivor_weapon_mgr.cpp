#include "characters/weapons/vi_vivor_weapon_mgr.h"

#include "data/save/net_mgr.h"

namespace game {

void ViVivorWeaponMgr::UnlockWeapon(int weaponId, bool isNew) {
  NetMgr& net = NetMgr::Instance();
  for (const WeaponInfo& weapon : net.m_body->WeaponsInfo)
    if (weapon.Id == weaponId) return;
  net.m_body->WeaponsInfo.push_back({weaponId, 1, isNew, false});
  net.SaveToServer(UpdateType::WeaponsInfo);
}

}  // namespace game
