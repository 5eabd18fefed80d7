#pragma once
#include "shell/states/popup_state.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;
class ItemNode;

// What a conversion buys: its cell, with the count in a label of its own.
class AlertItemConversionItem : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(int itemId, int count);

 private:
  engine::Ref<ItemNode> m_Item;
  engine::Ref<engine::Text> m_ItemCount;
};

class AlertItemConversionUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void Init(int itemId, int count);

 private:
  engine::Ref<engine::Image> m_Image;      // of the currency
  engine::Ref<engine::Text> m_CountLabel;  // the price
  engine::Ref<AlertItemConversionItem> m_Item;
  engine::Ref<GameActionButton> m_ConfirmButton;
  engine::Ref<GameActionButton> m_MaskButton;
};

// Offers to buy an item that is missing; its data is an ItemPair. It stays open when the player can't pay.
class AlertItemConversionState : public PopupState<AlertItemConversionUIController> {
 public:
  using PopupState::PopupState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  int ItemId = 0;
  int ItemCount = 0;
};

}  // namespace game
