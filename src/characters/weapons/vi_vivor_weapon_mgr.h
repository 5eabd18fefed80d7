#pragma once
#include <deque>

#include "data/config/item_tables.h"
#include "data/save/login_body.h"
#include "engine/objects/object.h"

namespace engine {
class Sprite;
}

namespace game {

// How a weapon is got: the column "unlock" of its item.
enum class WeaponUnlock { FromStart, Tokens, Gold, Videos, Level, PaidGift, Chest, Other };

// The weapons a player owns, with their levels and the one that is worn, and what the tables say of weapons. The list
// is the save record's own; every change is saved and announced at once. VIVivorMgr owns it.
class ViVivorWeaponMgr : public engine::Object {
 public:
  // --- What the player has ---
  std::deque<WeaponInfo>& GetWeaponInfoList() const;
  int TotalHasWeaponCnt() const { return int(GetWeaponInfoList().size()); }
  WeaponInfo* GetWeaponInfo(int id) const;  // null when it isn't owned
  WeaponInfo* GetWearingWeapon() const;     // null when none is worn, or the tables have it no more
  bool IsWeaponUnlock(int id) const { return GetWeaponInfo(id) != nullptr; }
  bool IsNew(int id) const;  // owned, and never worn
  bool IsMax(int id) const;
  int GetWeaponAtk() const;        // of the worn one
  int GetWeaponAtk(int id) const;  // at its level; at the first when it isn't owned

  // --- What red dots ask: whether something can be bought or strengthened now ---
  bool HaveNewWeapon() const;
  bool HaveNewWeaponItem(int id) const;
  bool CheckStrengthenWeapon() const;
  bool CheckStrengthenWeaponItem(int id) const;

  // --- The tables; null, 0 or nothing for what they lack ---
  static const weapon_config* GetWeaponConfig(int id) { return weapon_configMgr::Find(id); }
  static const weapon_upgrade* GetWeaponUpgradeConfig(int id, int level);  // with the price of the next level
  static int GetWeaponAtk(int id, int level);
  static engine::Vec3 GetWeaponPosition(int id, bool forScreen);  // else in the hero's hand
  static engine::Quat GetWeaponRotation(int id, bool forScreen);
  static engine::Sprite* GetWeaponFrameById(int id);
  static int GetDefaultWeaponId();  // -1 when there is none

  // --- Changes; whoever calls them has charged the price ---
  void UnlockWeapon(int id, bool isNew);  // at level 1; nothing when it is owned
  WeaponInfo& AddWeaponInfo(int id, int level, bool isNew);
  bool StrengthenWeapon(int id);  // false when it isn't owned
  void SetWearingWeapon(int id);
  void SaveWeaponInfo();
};

ViVivorWeaponMgr& Weapons();

}  // namespace game
