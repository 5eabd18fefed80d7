#pragma once
#include "shell/base_game_state.h"

namespace game {

// The run itself.
class RunnerState : public BaseGameState {
 public:
  explicit RunnerState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Runner) {}
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
};

}  // namespace game
