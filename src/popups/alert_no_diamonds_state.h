#pragma once
#include "shell/states/popup_state.h"

namespace game {

class GameActionButton;

class AlertNoDiamondsUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  engine::Ref<GameActionButton> m_MaskButton;
  engine::Ref<GameActionButton> m_GoRechargeButton;
};

// Tells that magatama don't suffice. Its data may be the state to go to afterwards. Its button leads nowhere.
class AlertNoDiamondsState : public PopupState<AlertNoDiamondsUIController> {
 public:
  using PopupState::PopupState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  engine::Ref<BaseGameState> PreviousState;  // empty for the state below
};

}  // namespace game
