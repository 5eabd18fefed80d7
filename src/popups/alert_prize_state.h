#pragma once
#include "shell/states/popup_state.h"

namespace engine {
class Text;
}

namespace game {

class GameActionButton;
class RawImage3DModelToUI;

class AlertPrizePanelController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void Init(int itemId);

 private:
  engine::Ref<engine::Text> m_NameText;
  engine::Ref<GameActionButton> m_BackBtn;
  engine::Ref<RawImage3DModelToUI> m_RawImage3DModelToUI;
};

// Shows an item that was just won: its name, and its model turning if it has one. Its data is the item's id.
class AlertPrizeState : public PopupState<AlertPrizePanelController> {
 public:
  using PopupState::PopupState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnUnload() override;
};

}  // namespace game
