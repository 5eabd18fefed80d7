/*
 * Fills and dresses the cells that show an item. ItemNode::Init wipes the cell through Clear,
 * stores what it was given, and then sets pictures, count and markers, so one cell can be filled
 * many times. Clear also drops the click handler, so a screen has to call SetClickAction after
 * Init. The looks rest on OnLocked and OnUnLocked, with the check image set beside them.
 * BottomNumItemNode wraps such a cell and writes the count in a label of its own, while
 * ItemIconController works without one.
 */
#include "characters/items/item_node.h"

#include <stdexcept>

#include "data/items/rz_item_mgr.h"
#include "engine/clips/state_player.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "popups/create_menu_tips_manager.h"

namespace game {

CLASS(ItemNode).MustBind();
CLASS(BottomNumItemNode).MustBind();
CLASS(ItemIconController).MustBind();

void ItemNode::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_ItemLVImage", m_ItemLVImage)("m_IconImage", m_IconImage)("m_IsEquippedGO", m_IsEquippedGO);
  f("m_CountText", m_CountText)("m_Locked", m_Locked)("m_Checkmark", m_Checkmark)("Geted", Geted);
  // A template may lack these three, so their uses test them for null.
  f.Optional("m_FeagmentsBj", m_FeagmentsBj).Optional("m_FeagmentsIcon", m_FeagmentsIcon);
  f.Optional("m_DiMarked", m_DiMarked);
}

void ItemNode::Init(int itemId, int count, bool clickOpensTips, bool isEquipped, FramIconBgType frame, bool showFrame) {
  // Has to come first, as it resets the count and the tips flag that are set below.
  Clear();
  itemId_ = itemId;
  itemCount_ = count;
  isEquipped_ = isEquipped;
  ShowPictures(frame);
  m_needClickFuc = clickOpensTips;
  SetItemCount(count);
  // Overrides what SetItemCount has just decided: a worn item hides its count, and one that isn't
  // worn shows it even at 0. A Fashion cell keeps the plain rule, hidden only at 0.
  if (frame != FramIconBgType::Fashion) ShowItemCount(!isEquipped);
  ShowItemIsEquip(isEquipped);
  m_ItemLVImage->Node().SetActive(showFrame);
}

void ItemNode::ShowPictures(FramIconBgType frame) {
  const bool isFragment = RZItemMgr::GetItemData(itemId_).type == ItemType::BoxExp;
  engine::Sprite* icon = RZItemMgr::GetItemIconById(itemId_);
  m_IconImage->Node().SetActive(!isFragment);
  m_IconImage->SetSprite(icon);
  ShowItemIcon(true);
  // A fragment skips this, so after Init its frame still has the quality 1 sprite from Clear.
  if (!isFragment) m_ItemLVImage->SetSprite(RZItemMgr::GetItemColorById(itemId_, frame));

  if (!m_FeagmentsBj || !m_FeagmentsIcon) return;
  // Set for ordinary items too, so that a cell which held a fragment before doesn't keep showing
  // it.
  m_FeagmentsBj->Node().SetActive(isFragment);
  m_FeagmentsIcon->Node().SetActive(isFragment);
  if (!isFragment) return;
  m_FeagmentsBj->SetSprite(RZItemMgr::GetItemColorById(itemId_, FramIconBgType::Feagments));
  m_FeagmentsIcon->SetSprite(icon);
}

void ItemNode::InitItemInfo(const ItemPair& reward, bool isFirst) {
  // A reward is [item id, count]. Any other length throws before the cell is touched.
  if (reward.size() != 2) throw std::invalid_argument("物品格式不正确");
  // Neither Init nor Clear touches this mark, so it outlasts the call below.
  Geted->SetActive(!isFirst);
  Init(reward[0], reward[1], false);
}

void ItemNode::Clear() {
  SetItemColorBgByQuality(1);
  ShowItemIcon(false);
  // SetItemCount writes only the label, so the field is reset on its own.
  itemCount_ = 0;
  SetItemCount(0);
  Reset2Normal();
  ShowItemIsEquip(false);
  m_needClickFuc = false;
  m_onClickAction = nullptr;
}

void ItemNode::SetItemCount(int count) {
  ShowItemCount(count != 0);
  m_CountText->SetText(std::to_string(count));
}

void ItemNode::ShowItemCount(bool show) {
  ShowItemCounts(show);
  if (m_DiMarked) m_DiMarked->Node().SetActive(show);
}

void ItemNode::ShowItemCounts(bool show) { m_CountText->Node().SetActive(show); }
// Enables the image, whereas ShowPictures switches its node. The icon needs both to be seen.
void ItemNode::ShowItemIcon(bool show) { m_IconImage->SetEnabled(show); }
void ItemNode::ShowItemIsEquip(bool show) { m_IsEquippedGO->SetActive(show); }

void ItemNode::SetItemColorBgByQuality(int quality) {
  m_ItemLVImage->SetSprite(RZItemMgr::GetItemColorByQuality(quality, FramIconBgType::Default));
}

void ItemNode::ShowItemMarked(bool dark) {
  constexpr engine::Color kDark{0.5f, 0.5f, 0.5f, 1};
  m_IconImage->SetColor(dark ? kDark : engine::kWhite);
}

void ItemNode::OnLocked() {
  ShowItemMarked(true);
  m_Locked->SetEnabled(true);
}

void ItemNode::OnUnLocked() {
  ShowItemMarked(false);
  m_Locked->SetEnabled(false);
}

// Unlocks first, so a cell that OnNoSelected made dark is bright again. Cells without a
// StatePlayer change their look with no animation.
void ItemNode::OnSelected() {
  OnUnLocked();
  m_Checkmark->SetEnabled(true);
  if (auto* animator = Get<engine::StatePlayer>()) animator->SetTrigger("IsSwitchWepon");
}

void ItemNode::OnNoSelected() {
  OnLocked();
  m_Checkmark->SetEnabled(false);
}

void ItemNode::Reset2Normal() {
  OnUnLocked();
  m_Checkmark->SetEnabled(false);
}

// Reset2Normal merely disables the two images; here their nodes go off as well. OnLocked and
// OnSelected don't turn the nodes on again, so after this neither lock nor check appears through
// them.
void ItemNode::State() {
  Reset2Normal();
  m_Locked->Node().SetActive(false);
  m_Checkmark->Node().SetActive(false);
  if (m_DiMarked) m_DiMarked->Node().SetActive(false);
}

void ItemNode::OnPointerClick(engine::PointerEvent&) {
  if (m_onClickAction)
    m_onClickAction(*this);
  else if (m_needClickFuc)
    CreateMenuTipsManager::CreateTipsByName(ShowTipsType::ShowItemTips, itemId_, itemCount_, isEquipped_);
}

void ItemNode::OnPointerUp(engine::PointerEvent&) { engine::EventSystem::Current()->Select(&Node()); }

void BottomNumItemNode::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_Item", m_Item)("m_TextCount", m_TextCount)("m_TextSize", m_TextSize);
}

void BottomNumItemNode::Init(int itemId, int count) {
  m_Item->Init(itemId, 0, false);
  // Needed in spite of the count of 0, because Init ends by showing the label of an item that
  // isn't worn.
  m_Item->ShowItemCount(false);
  m_TextCount->SetText("x" + std::to_string(count));
  // The size is a described field, so this puts the template's value, or the last one set, on the
  // label.
  SetFontSize(m_TextSize);
}

void BottomNumItemNode::SetFontSize(int size) {
  m_TextSize = size;
  m_TextCount->SetFontSize(float(size));
}

void ItemIconController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Icon", Icon)("Amount", Amount);
}

void ItemIconController::Init(int itemId, int amount) {
  constexpr float kClothesSize = 96;
  // Without a large picture the icon keeps the sprite it has.
  if (engine::Sprite* picture = RZItemMgr::GetItemIconLargeById(itemId)) Icon->SetSprite(picture);
  if (RZItemMgr::GetItemData(itemId).type == ItemType::Clothes) Icon->Area().SetSizeDelta(engine::Vec2(kClothesSize));
  Amount->SetText(std::to_string(amount));
}

}  // namespace game
