#include "popups/alert_item_conversion_state.h"

#include "characters/items/item_conversion.h"
#include "characters/items/item_node.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_data_type.h"

namespace game {

CLASS(AlertItemConversionItem).MustBind();
CLASS(AlertItemConversionUIController).MustBind();
STATE_DATA(AlertItemConversion, ItemPair);

void AlertItemConversionState::OnLoad(BaseGameState* previousState, const Value& data) {
  PopupState::OnLoad(previousState, data);
  ItemId = ItemCount = 0;
  const ItemPair* item = data.As<ItemPair>();
  if (!item || item->size() != 2) return;
  ItemId = (*item)[0];
  ItemCount = (*item)[1];
  Screen().Init(ItemId, ItemCount);
}

void AlertItemConversionState::OnAction(GameAction action, const Value&) {
  if (action == GameAction::Close || action == GameAction::BackButton) return GoBack();
  if (action != GameAction::Confirm) return;
  const ItemPro* ratio = ItemProMgr::Find(ItemId);
  if (ratio && TryConvertItem(*ratio, ItemCount)) GoBack();
}

void AlertItemConversionUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_Image", m_Image)("m_CountLabel", m_CountLabel)("m_Item", m_Item);
  f("m_ConfirmButton", m_ConfirmButton)("m_MaskButton", m_MaskButton);
}

void AlertItemConversionUIController::OnAwake() {
  m_MaskButton->RegisterClick(*gameStateManager, GameAction::Close);
  m_ConfirmButton->RegisterClick(*gameStateManager, GameAction::Confirm);
}

void AlertItemConversionUIController::Init(int itemId, int count) {
  m_Item->Init(itemId, count);
  const ItemPro* ratio = ItemProMgr::Find(itemId);
  if (!ratio) return;
  m_Image->SetSprite(RZItemMgr::GetItemIconById(ratio->objId));
  m_CountLabel->SetText("X" + std::to_string(ConversionPrice(*ratio, count)));
}

void AlertItemConversionItem::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_Item", m_Item)("m_ItemCount", m_ItemCount);
}

void AlertItemConversionItem::Init(int itemId, int count) {
  m_Item->Init(itemId, count, false);
  m_Item->ShowItemCount(false);
  m_ItemCount->SetText(std::to_string(count));
}

}  // namespace game
