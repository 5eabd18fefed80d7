/*
 * Keeps the balance labels in step with the item manager. StartUp draws gold and jade once and
 * then listens for two events: a currency change redraws both, while an item change redraws the
 * chosen item, the currencies or neither, depending on its id. m_ItemId decides whether the item
 * label is live, and the two SetViewTo methods switch it together with the visible group.
 */
#include "characters/items/top_currency.h"

#include "data/items/rz_item_mgr.h"
#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/objects/scene_object.h"
#include "foundation/events/common_events.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/text/image_text_controller.h"

namespace game {

CLASS(TopCurrency).MustBind();

void TopCurrency::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("btn_addEnegy", btn_addEnegy)("btn_addGold", btn_addGold)("btn_addJade", btn_addJade)("btn_addItem", btn_addItem);
  f("ilb_gold", ilb_gold)("ilb_jade", ilb_jade)("ilb_item", ilb_item)("img_item", img_item);
  f("m_ItemGroup", m_ItemGroup)("m_StrengthGroup", m_StrengthGroup);
}

void TopCurrency::StartUp() {
  // Runs at StartUp, so a button that a screen has shown before then is hidden again.
  for (const auto& button : {btn_addEnegy, btn_addGold, btn_addJade, btn_addItem}) button->Node().SetActive(false);
  UpdateCurrency();
  EventBus& bus = *Main::Instance().eventBus;
  bus.AddListener(CommonEvents::RZ_ITEM_DATA_CHANGE, {this, &TopCurrency::OnItemChanged});
  bus.AddListener(CommonEvents::RZ_CURRENCY_BALANCE_CHANGE, {this, &TopCurrency::UpdateCurrency});
}

void TopCurrency::SetViewToStrength() {
  // With kNoItem, UpdateItems does nothing, so later item events leave the hidden label alone.
  m_ItemId = kNoItem;
  m_ItemGroup->SetActive(false);
  m_StrengthGroup->SetActive(true);
}

void TopCurrency::SetViewToItem(int itemId) {
  // Set before UpdateItems below, which reads the count for this id.
  m_ItemId = itemId;
  m_ItemGroup->SetActive(true);
  m_StrengthGroup->SetActive(false);
  img_item->SetSprite(RZItemMgr::GetItemIconById(itemId));
  UpdateItems();
}

void TopCurrency::UpdateItems() {
  if (m_ItemId != kNoItem) ilb_item->SetValue(Main::Instance().rzItemMgr->GetItemInfo(m_ItemId).Count);
}

void TopCurrency::UpdateCurrency(const engine::Value&) {
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  ShowCurrency(items.GetCurrency(ItemType::Gold), items.GetCurrency(ItemType::Token));
}

// Writes the labels only. The next UpdateCurrency, by call or by event, puts the manager's
// balances back.
void TopCurrency::ShowCurrency(int gold, int magatama) {
  ilb_gold->SetValue(gold);
  ilb_jade->SetValue(magatama);
}

void TopCurrency::OnItemChanged(const engine::Value& itemId) {
  const int* id = itemId.As<int>();
  if (!id) return;
  if (*id == m_ItemId) UpdateItems();
  // Rests on the numeric order of ItemType: an id from Token to Gems, both included, rereads both
  // balances. An id can pass this test and the one above.
  if (*id >= int(ItemType::Token) && *id <= int(ItemType::Gems)) UpdateCurrency();
}

void TopCurrency::SetAddStrengthVisible(bool visible) { btn_addEnegy->Node().SetActive(visible); }
void TopCurrency::SetAddGoldVisible(bool visible) { btn_addGold->Node().SetActive(visible); }
void TopCurrency::SetAddJadeVisible(bool visible) { btn_addJade->Node().SetActive(visible); }
void TopCurrency::SetAddItemVisible(bool visible) { btn_addItem->Node().SetActive(visible); }

}  // namespace game
