#include "characters/bag/bag_composite_view.h"

#include "characters/bag/bag_contents.h"
#include "characters/items/gear_trade.h"
#include "characters/items/item_node.h"
#include "data/config/text_tables.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "shell/lists/cells.h"
#include "shell/lists/scroll_view.h"
#include "shell/overlays/create_show_msg_manager.h"

namespace game {

CLASS(BagPropertyChangeItem).MustBind();
CLASS(CompositeSuccesstTips).MustBind();
CLASS(BagCompositeView).MustBind();

// --- what came of it ---

void BagPropertyChangeItem::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_PropertyNameText", m_PropertyNameText)("m_OrginPropertyValueText", m_OrginPropertyValueText);
  f("m_ResultPropertyValueText", m_ResultPropertyValueText);
}

void BagPropertyChangeItem::Init(const std::string& name, int before, int after) {
  m_PropertyNameText->SetText(name);
  m_OrginPropertyValueText->SetText(std::to_string(before));
  m_ResultPropertyValueText->SetText(std::to_string(after));
}

void CompositeSuccesstTips::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_ItemShowNode", m_ItemShowNode)("m_ItemName", m_ItemName)("m_PropertyChangeList", m_PropertyChangeList);
  f("m_PropertyChangeItemPrefab", m_PropertyChangeItemPrefab);
}

void CompositeSuccesstTips::Open(int materialId, int resultId) {
  static constexpr std::pair<int equip_config::*, std::string ClientString::*> kAttributes[] = {
      {&equip_config::hp, &ClientString::hp_desc},
      {&equip_config::attack, &ClientString::attack_desc},
      {&equip_config::scoreBonus, &ClientString::scoreBonus_desc},
      {&equip_config::chakraBonus, &ClientString::chakraBonus_desc},
      {&equip_config::magnetTime, &ClientString::magnetTime_desc},
      {&equip_config::doubleChakraTime, &ClientString::doubleChakraTime_desc},
      {&equip_config::shieldTime, &ClientString::shieldTime_desc}};
  Node().SetActive(true);
  m_ItemShowNode->Init(resultId, 1, false);
  const GameItemsData& item = RZItemMgr::GetItemData(resultId);
  m_ItemName->SetText(item.name);
  if (const auto color = engine::ParseHtmlColor(RZItemMgr::GetItemQualityData(item.quality).color))
    m_ItemName->SetColor(*color);

  const equip_config& before = *RZItemMgr::GetEquipData(materialId);
  const equip_config& after = *RZItemMgr::GetEquipData(resultId);
  ClearCells(*m_PropertyChangeList);
  for (const auto& [value, name] : kAttributes) {
    if (after.*value == 0) continue;
    AddCell<BagPropertyChangeItem>(*m_PropertyChangeList, *m_PropertyChangeItemPrefab)
        .Init(ClientStringMgr::Get().*name, before.*value, after.*value);
  }
}

void CompositeSuccesstTips::OnPointerClick(engine::PointerEvent&) { Node().SetActive(false); }

// --- the tab ---

void BagCompositeView::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_HelpButton", m_HelpButton)("m_CompositeButton", m_CompositeButton)("m_LightCircleImage", m_LightCircleImage);
  f("m_CompositeItem1", slots_[0])("m_CompositeItem2", slots_[1])("m_CompositeItem3", slots_[2]);
  f("m_targetItem", m_targetItem)("m_EquipScrollView", m_EquipScrollView);
  f("m_EquipScrollViewItemPrefab", m_EquipScrollViewItemPrefab)("m_CompositeSuccessView", m_CompositeSuccessView);
  f("m_ShowComUITips", m_ShowComUITips)("m_ShowComUITipsClose", m_ShowComUITipsClose);
}

void BagCompositeView::StartUp() {
  m_HelpButton->OnClick.Add(this, [this] { m_ShowComUITips->SetActive(true); });
  m_ShowComUITipsClose->OnClick.Add(this, [this] { m_ShowComUITips->SetActive(false); });
  m_CompositeButton->OnClick.Add(this, &BagCompositeView::Compose);
  engine::Ref(m_ShowComUITips->FindBelow("Label"))
      ->Get<engine::Text>()
      ->SetText(ClientStringMgr::Get().synthesis_explain);
}

void BagCompositeView::RefreshEquipScrollView() {
  ClearSlots();
  m_EquipScrollView->Clear();
  cells_.clear();
  for (const ItemData& gear : GetEquipDatas()) {
    if (!equip_synthesisMgr::Find(gear.Id)) continue;
    engine::SceneObject& node = engine::Instantiate(*m_EquipScrollViewItemPrefab);
    m_EquipScrollView->AddItem(node);
    ItemNode& cell = *cells_.emplace_back(node.Get<ItemNode>());
    cell.Init(gear.Id, gear.Count, false, gear.IsEquiped);
    cell.SetClickAction({this, &BagCompositeView::TryComposite});
  }
}

void BagCompositeView::ClearSlots() {
  m_CurrentSelectedItems.clear();
  m_ItemNumCanUseToComposite = 0;
  m_LightCircleImage->SetFillAmount(0);
  for (auto& slot : {slots_[0], slots_[1], slots_[2], m_targetItem}) {
    slot->Clear();
    slot->ShowItemMarked(true);
  }
}

void BagCompositeView::TryComposite(ItemNode& tapped) {
  const bool wasSelected = std::ranges::count(m_CurrentSelectedItems, engine::Ref(tapped)) > 0;
  ClearSlots();
  for (auto& cell : cells_) cell->Reset2Normal();
  if (wasSelected) return;

  // A cell with too few takes the other cell of its kind along: the worn piece, or the rest.
  const bool isEnough = tapped.ItemCount() >= kPiecesToCompose;
  for (auto& cell : cells_) {
    if (isEnough ? cell.Get() != &tapped : cell->ItemId() != tapped.ItemId()) {
      cell->OnNoSelected();
      continue;
    }
    cell->OnSelected();
    m_CurrentSelectedItems.push_back(cell);
    m_ItemNumCanUseToComposite += cell->ItemCount();
  }
  FillSlots(tapped);
}

void BagCompositeView::FillSlots(const ItemNode& tapped) {
  constexpr float kRingFills[] = {0, 0, 0.666f, 1};  // by the number of pieces
  m_TargetItemNeedEquip = tapped.ItemIsEquiped();
  for (size_t i = 0; i < slots_.size(); ++i) {
    slots_[i]->Init(tapped.ItemId(), 1, false);
    slots_[i]->ShowItemCount(false);
    slots_[i]->ShowItemMarked(int(i) >= m_ItemNumCanUseToComposite);
  }
  m_LightCircleImage->SetFillAmount(kRingFills[std::min(m_ItemNumCanUseToComposite, kPiecesToCompose)]);
  if (const auto result = ComposedFrom(tapped.ItemId())) m_targetItem->Init(*result, 1, false);
}

void BagCompositeView::Compose() {
  const int material = slots_[0]->ItemId();  // composing refreshes the tab, which empties the slots
  if (m_ItemNumCanUseToComposite < kPiecesToCompose || !TryCompose(material))
    return CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, ClientStringMgr::Get().equip_lack, 0);
  m_CompositeSuccessView->Open(material, *ComposedFrom(material));
  if (m_TargetItemNeedEquip) CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, "没有穿戴接口", 0);
}

}  // namespace game
