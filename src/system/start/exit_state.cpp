#include "system/start/exit_state.h"

#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(ExitUIController).MustBind();

void ExitState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  PreviousState = previousState;
}

void ExitState::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Cancel:
      return void(ChangeState(PreviousState.Get()));
    case GameAction::Ok:
      ChangeState(gameStateManager->ActiveStates.front().Get());  // also a screen that the Back key was pressed on
      ChangeState(nullptr);                                       // the last state's end is that of the game
      return;
    default:
      BaseGameState::OnAction(action, data);
  }
}

void ExitUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("ButtonYes", ButtonYes)("ButtonClose", ButtonClose);
}

void ExitUIController::OnAwake() {
  UIController::OnAwake();
  ButtonYes->RegisterClick(*gameStateManager, GameAction::Ok);
  ButtonClose->RegisterClick(*gameStateManager, GameAction::Cancel);
}

}  // namespace game
