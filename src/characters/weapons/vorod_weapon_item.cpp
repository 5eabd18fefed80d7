/*
 * Fills the list entries and price tags of the weapon tab, and supplies the attack text and the
 * model display that the weapon screens use. An entry gets its id, frame, icon and click through
 * InitUI; UpdateInfo then redraws its marks and attack for that id, so InitUI has to come first. A
 * price tag keeps the price given to SetUI and redraws itself whenever the item data change.
 */
#include "characters/weapons/vorod_weapon_item.h"

#include "characters/grades/vi_vivor_mgr.h"
#include "characters/items/raw_image_3d_model_to_ui.h"
#include "data/assets/rz_resouces_path.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/text/format.h"
#include "foundation/events/common_events.h"
#include "shell/actions/game_action_button.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(VorodWeaponItem).MustBind();
CLASS(VorodWeaponCostItem).MustBind();

std::string WeaponAttackText(int weaponId) {
  const weapon_config* row = ViVivorWeaponMgr::GetWeaponConfig(weaponId);
  // The grey begins before the slash: of 3/8 just the 3 keeps the label's own colour. An id
  // without a row gives an empty text.
  if (!row) return {};
  return engine::Format("{0}<color=#acacacff>/{1}</color>", Main::Instance().viVivorMgr->Weapon->GetWeaponAtk(weaponId),
                        row->atkMax);
}

void ShowWeaponModel(RawImage3DModelToUI& view, int weaponId) {
  const GameItemsData& item = RZItemMgr::GetItemData(weaponId);
  // For an item of another type the view isn't touched and keeps the model it had.
  if (item.type != ItemType::Weapon) return;
  view.Set3DModelToUI(RZResoucesPath::GetCharacterWeaponAsset(item.model), engine::Vec3(0),
                      ViVivorWeaponMgr::GetWeaponRotation(weaponId, true));
}

void VorodWeaponItem::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_Button", m_Button)("m_BgImage", m_BgImage)("m_IconImage", m_IconImage)("m_AtkLabel", m_AtkLabel);
  f("m_Selected", m_Selected)("m_Wearing", m_Wearing)("m_Lock", m_Lock)("m_New", m_New)("m_Free", m_Free);
}

void VorodWeaponItem::InitUI(FCGameStateManager& states, int weaponId) {
  ConfigId = weaponId;
  m_BgImage->SetSprite(ViVivorWeaponMgr::GetWeaponFrameById(weaponId));
  m_IconImage->SetSprite(RZItemMgr::GetItemIconById(weaponId));
  m_Button->RegisterClick(states, GameAction::SelectedItem, weaponId);
}

void VorodWeaponItem::UpdateInfo(int selectedId) {
  const ViVivorWeaponMgr& weapons = *Main::Instance().viVivorMgr->Weapon;
  const WeaponInfo* owned = weapons.GetWeaponInfo(ConfigId);
  // Chooses the mark of a weapon that isn't owned: free if videos unlock it, else the lock. An
  // owned one shows neither.
  const bool isForVideos = WeaponUnlock(RZItemMgr::GetItemData(ConfigId).unlock) == WeaponUnlock::Videos;
  m_AtkLabel->SetText(WeaponAttackText(ConfigId));
  m_Free->SetActive(!owned && isForVideos);
  m_Lock->SetActive(!owned && !isForVideos);
  m_New->SetActive(owned && owned->IsNew);
  m_Wearing->SetActive(owned && owned->IsWearing);
  m_Selected->SetActive(selectedId == ConfigId);
}

void VorodWeaponCostItem::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_CostLabel", m_CostLabel)("m_NotCostLabel", m_NotCostLabel)("m_CostImage", m_CostImage);
}

void VorodWeaponCostItem::StartUp() {
  Main::Instance().eventBus->AddListener(CommonEvents::RZ_ITEM_DATA_CHANGE, {this, &VorodWeaponCostItem::Refresh});
}

void VorodWeaponCostItem::SetUI(const ItemPair& price) {
  price_ = price;
  Node().SetActive(!price.empty());
  Refresh();
}

void VorodWeaponCostItem::Refresh(const engine::Value&) {
  // The event can arrive before SetUI or after an empty price, when there is no id at [0] and no
  // amount at [1].
  if (price_.empty()) return;
  const bool isCovered = Main::Instance().rzItemMgr->JudgeItemEnnough(price_);
  m_CostImage->SetSprite(RZItemMgr::GetItemIconById(price_[0]));
  m_CostLabel->Node().SetActive(isCovered);
  m_NotCostLabel->Node().SetActive(!isCovered);
  (isCovered ? m_CostLabel : m_NotCostLabel)->SetText(std::to_string(price_[1]));
}

}  // namespace game
