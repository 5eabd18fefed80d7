#include "popups/alert_no_diamonds_state.h"

#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(AlertNoDiamondsUIController).MustBind();

void AlertNoDiamondsState::OnLoad(BaseGameState* previousState, const Value& data) {
  PopupState::OnLoad(previousState, data);
  PreviousState = data.As<BaseGameState>();
}

void AlertNoDiamondsState::OnAction(GameAction action, const Value&) {
  if (action == GameAction::Close || action == GameAction::BackButton) ChangeState(PreviousState.Get());
}

void AlertNoDiamondsUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_MaskButton", m_MaskButton)("m_GoRechargeButton", m_GoRechargeButton);
}

void AlertNoDiamondsUIController::OnAwake() {
  m_MaskButton->RegisterClick(*gameStateManager, GameAction::Close);
  m_GoRechargeButton->RegisterClick(*gameStateManager, GameAction::GoRecharge);
}

}  // namespace game
