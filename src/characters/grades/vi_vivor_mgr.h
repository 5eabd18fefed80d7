#pragma once
#include <memory>

#include "characters/skins/vi_vivor_skin_mgr.h"
#include "characters/weapons/vi_vivor_weapon_mgr.h"
#include "engine/objects/object.h"

namespace game {

// The owner of the hero's gear.
class VIVivorMgr : public engine::Object {
 public:
  void Init() { Skin->Init(); }  // with the record loaded
  void CheckInitRole() {}        // a new player starts without a weapon

  std::unique_ptr<ViVivorWeaponMgr> Weapon = std::make_unique<ViVivorWeaponMgr>();
  std::unique_ptr<ViVivorSkinMgr> Skin = std::make_unique<ViVivorSkinMgr>();
};

}  // namespace game
