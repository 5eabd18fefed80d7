#include "runner/core/runner_state.h"

#include "engine/world.h"
#include "home/hub/home_state.h"
#include "shell/fc_game_state_manager.h"

namespace game {

void RunnerState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  engine::Unbuilt("runs");
}

void RunnerState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::BackButton) ChangeState(gameStateManager->homeState.Get());
  else BaseGameState::OnAction(action, data);
}

}  // namespace game
