#include "popups/rz_net_tip_state.h"

#include "data/save/net_mgr.h"
#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

CLASS(RZNetTipUIController).MustBind();

void RZNetTipState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  PreviousState = previousState;
}

void RZNetTipState::OnAction(GameAction action, const Value& data) {
  if (action != GameAction::Close && action != GameAction::BackButton) return BaseGameState::OnAction(action, data);
  const bool isLoading = PreviousState && (PreviousState->GameState == GameStates::Loading ||
                                           PreviousState->GameState == GameStates::RZLoading);
  if (!isLoading) {
    ChangeState(nullptr);
    return;
  }
  NetMgr::Instance().Login();
  ChangeState(GameStates::RZLoading);
}

void RZNetTipUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_CloseBtn", m_CloseBtn);
}

void RZNetTipUIController::OnAwake() {
  UIController::OnAwake();
  m_CloseBtn->RegisterClick(*gameStateManager, GameAction::Close);
}

}  // namespace game
