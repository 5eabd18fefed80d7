#include "popups/item_show_tips.h"

#include "characters/items/item_node.h"
#include "data/config/shop_tables.h"
#include "data/config/text_tables.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/button.h"
#include "engine/interface/text.h"
#include "engine/text/format.h"
#include "foundation/text/localization_manager.h"
#include "shell/actions/game_action.h"
#include "shell/lists/cells.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_controller_manager.h"

namespace game {

CLASS(ItemShowTips).MustBind();
CLASS(BuyItemTips);

void ItemShowTips::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_CloseButton", m_CloseButton)("m_NameText", m_NameText)("m_LvText", m_LvText);
  f("m_DescriptionText", m_DescriptionText)("m_PropertyList", m_PropertyList);
  f("m_PropertyPrefab", m_PropertyPrefab)("m_showItem", m_showItem);
}

void ItemShowTips::StartUp() {
  m_CloseButton->OnClick.Add(this, &ItemShowTips::Close);
  // They lie over all screens, so they would outlive the one that has asked for them.
  StateControllerManager::GetCurrentGameStateManager()->OnStateExit.Add(
      this, [this](BaseGameState*, const engine::Value&) { Close(); });
}

void ItemShowTips::Close() { Node().SetActive(false); }

void ItemShowTips::Open(int itemId, int count, bool isEquipped) {
  Node().SetActive(true);
  const GameItemsData& item = RZItemMgr::GetItemData(itemId);
  const QualityConfig& quality = RZItemMgr::GetItemQualityData(item.quality);
  const equip_config* gear = RZItemMgr::GetEquipData(itemId);
  m_NameText->SetText(gear ? gear->name : item.name);
  m_LvText->SetText(engine::Format("({0})", quality.desc));
  if (const auto color = engine::ParseHtmlColor(quality.color)) {
    m_NameText->SetColor(*color);
    m_LvText->SetColor(*color);
  }
  m_showItem->Init(itemId, count, false, isEquipped);
  m_DescriptionText->SetText(item.desc);
  ShowAttributes(itemId);
}

void ItemShowTips::ShowAttributes(int itemId) {
  ClearCells(*m_PropertyList);
  const equip_config* gear = RZItemMgr::GetEquipData(itemId);
  m_PropertyList->SetActive(gear != nullptr);
  if (!gear) return;
  const auto add = [this](int value, const std::string& format) {
    if (value == 0) return;
    auto& row = AddCell<engine::Text>(*m_PropertyList, *m_PropertyPrefab);
    row.SetText(row.GetText() + L10n::Fill(format, value));
  };
  const ClientString& texts = ClientStringMgr::Get();
  add(gear->hp, texts.attr_hp);
  add(gear->attack, texts.attr_attack);
  add(gear->scoreBonus, texts.attr_scoreBonus);
  add(gear->chakraBonus, texts.attr_chakraBonus);
  add(gear->magnetTime, texts.attr_magnetTime);
  add(gear->doubleChakraTime, texts.attr_doubleChakraTime);
  add(gear->shieldTime, texts.attr_shieldTime);
}

void BuyItemTips::Describe(engine::Fields& f) {
  ItemShowTips::Describe(f);
  f("m_BuyButton", m_BuyButton);
}

void BuyItemTips::Open(const MallGoods& offer, bool isEquipped) {
  const ItemPair& first = offer.goods.at(0);
  ItemShowTips::Open(first.at(0), first.at(1), isEquipped);
  m_BuyButton->OnClick.Clear();
  m_BuyButton->OnClick.Add(
      this, [id = offer.Id] { StateControllerManager::GetCurrentGameStateManager()->FireAction(GameAction::Buy, id); });
}

}  // namespace game
