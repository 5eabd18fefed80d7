#pragma once
#include "engine/objects/object.h"

namespace game {

// The weapons a player owns; they live in the save record.
class ViVivorWeaponMgr : public engine::Object {
 public:
  void UnlockWeapon(int weaponId, bool isNew);  // at level 1; nothing when it is owned
};

}  // namespace game
