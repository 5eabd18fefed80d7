#include "characters/weapons/vi_vivor_weapon_mgr.h"

#include <algorithm>

#include "characters/grades/vi_vivor_mgr.h"
#include "data/assets/rz_resouces_path.h"
#include "data/assets/rz_resource_manager.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/net_mgr.h"
#include "foundation/events/common_events.h"
#include "publisher/log_records.h"
#include "publisher/sdk_center_manager.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/player_data.h"

namespace game {

namespace {

engine::Vec3 VectorOf(const std::vector<double>& numbers) {
  return numbers.size() < 3 ? engine::Vec3(0) : engine::Vec3(numbers[0], numbers[1], numbers[2]);
}

}  // namespace

std::deque<WeaponInfo>& ViVivorWeaponMgr::GetWeaponInfoList() const { return Record().WeaponsInfo; }

WeaponInfo* ViVivorWeaponMgr::GetWeaponInfo(int id) const {
  for (WeaponInfo& weapon : GetWeaponInfoList()) {
    if (weapon.Id == id) return &weapon;
  }
  return nullptr;
}

WeaponInfo* ViVivorWeaponMgr::GetWearingWeapon() const {
  for (WeaponInfo& weapon : GetWeaponInfoList()) {
    if (weapon.IsWearing && GameItemsDataMgr::Find(weapon.Id)) return &weapon;
  }
  return nullptr;
}

bool ViVivorWeaponMgr::IsNew(int id) const {
  const WeaponInfo* weapon = GetWeaponInfo(id);
  return weapon && weapon->IsNew;
}

bool ViVivorWeaponMgr::IsMax(int id) const {
  const WeaponInfo* weapon = GetWeaponInfo(id);
  return weapon && weapon->Level >= int(weapon_upgradeMgr::OfType(id).size());
}

int ViVivorWeaponMgr::GetWeaponAtk() const {
  const WeaponInfo* worn = GetWearingWeapon();
  return worn ? GetWeaponAtk(worn->Id, worn->Level) : 0;
}

int ViVivorWeaponMgr::GetWeaponAtk(int id) const {
  const WeaponInfo* weapon = GetWeaponInfo(id);
  return GetWeaponAtk(id, weapon ? weapon->Level : 1);
}

bool ViVivorWeaponMgr::HaveNewWeapon() const {
  for (const GameItemsData& item : GameItemsDataMgr::OfType(ItemType::Weapon)) {
    if (GetWeaponConfig(item.Id) && HaveNewWeaponItem(item.Id)) return true;
  }
  return false;
}

bool ViVivorWeaponMgr::HaveNewWeaponItem(int id) const {
  if (IsWeaponUnlock(id)) return false;
  const GameItemsData& item = RZItemMgr::GetItemData(id);
  switch (WeaponUnlock(item.unlock)) {
    case WeaponUnlock::Tokens:
      return Items().JudgeCurrencyEnnough(ItemType::Token, item.parameter);
    case WeaponUnlock::Gold:
      return Items().JudgeCurrencyEnnough(ItemType::Gold, item.parameter);
    default:
      return false;
  }
}

bool ViVivorWeaponMgr::CheckStrengthenWeapon() const {
  return std::ranges::any_of(GetWeaponInfoList(),
                             [this](const WeaponInfo& weapon) { return CheckStrengthenWeaponItem(weapon.Id); });
}

bool ViVivorWeaponMgr::CheckStrengthenWeaponItem(int id) const {
  const WeaponInfo* weapon = GetWeaponInfo(id);
  const weapon_upgrade* step = weapon ? GetWeaponUpgradeConfig(id, weapon->Level) : nullptr;
  if (!step || IsMax(id)) return false;
  const auto covered = [](const ItemPair& price) { return price.empty() || Items().JudgeItemEnnough(price); };
  return covered(step->costCurrency) && covered(step->costMaterial);
}

const weapon_upgrade* ViVivorWeaponMgr::GetWeaponUpgradeConfig(int id, int level) {
  for (const weapon_upgrade& step : weapon_upgradeMgr::OfType(id)) {
    if (step.lv == level) return &step;
  }
  return nullptr;
}

int ViVivorWeaponMgr::GetWeaponAtk(int id, int level) {
  const weapon_upgrade* step = GetWeaponUpgradeConfig(id, level);
  return step ? step->atk : 0;
}

engine::Vec3 ViVivorWeaponMgr::GetWeaponPosition(int id, bool forScreen) {
  const weapon_config* row = GetWeaponConfig(id);
  return row ? VectorOf(forScreen ? row->coordinateUI : row->coordinate) : engine::Vec3(0);
}

engine::Quat ViVivorWeaponMgr::GetWeaponRotation(int id, bool forScreen) {
  const weapon_config* row = GetWeaponConfig(id);
  return row ? engine::EulerRotation(VectorOf(forScreen ? row->angleUI : row->angle)) : engine::kNoRotation;
}

engine::Sprite* ViVivorWeaponMgr::GetWeaponFrameById(int id) {
  const QualityConfig* quality = QualityConfigMgr::Find(RZItemMgr::GetItemData(id).quality);
  if (!quality) return nullptr;
  return RZResourceManager::Instance().LoadSprite(RZResoucesPath::GetFrameSpritePath(), quality->weaponFrame);
}

int ViVivorWeaponMgr::GetDefaultWeaponId() {
  for (const GameItemsData& item : GameItemsDataMgr::OfType(ItemType::Weapon)) {
    if (WeaponUnlock(item.unlock) == WeaponUnlock::FromStart) return item.Id;
  }
  return -1;
}

void ViVivorWeaponMgr::UnlockWeapon(int id, bool isNew) {
  if (IsWeaponUnlock(id)) return;
  AddWeaponInfo(id, 1, isNew);
  SdkCenterManager::Instance().ReportAliCloudEvent(AliCloudEvent::weapon_get, AliCloudLogGetWeaponInfo(id));
  SaveWeaponInfo();
}

WeaponInfo& ViVivorWeaponMgr::AddWeaponInfo(int id, int level, bool isNew) {
  return GetWeaponInfoList().emplace_back(WeaponInfo{id, level, isNew, false});
}

bool ViVivorWeaponMgr::StrengthenWeapon(int id) {
  WeaponInfo* weapon = GetWeaponInfo(id);
  if (!weapon) return false;
  ++weapon->Level;
  SaveWeaponInfo();
  return true;
}

void ViVivorWeaponMgr::SetWearingWeapon(int id) {
  WeaponInfo* weapon = GetWeaponInfo(id);
  if (!weapon || weapon == GetWearingWeapon()) return;
  for (WeaponInfo& other : GetWeaponInfoList()) other.IsWearing = &other == weapon;
  weapon->IsNew = false;
  SaveWeaponInfo();
}

void ViVivorWeaponMgr::SaveWeaponInfo() {
  NetMgr::Instance().SaveToServer(UpdateType::WeaponsInfo);
  Main::Instance().eventBus->FireEvent(CommonEvents::RZ_PLAYER_ATTRIBUTE_CHANGED);
}

ViVivorWeaponMgr& Weapons() { return *Main::Instance().viVivorMgr->Weapon; }

}  // namespace game
