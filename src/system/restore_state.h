#pragma once
#include "engine/world.h"
#include "shell/base_game_state.h"

namespace game {

// Lets the player choose between an old saved game and the current one.
class RestoreState : public BaseGameState {
 public:
  explicit RestoreState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Restore) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("restoring progress");
  }
};

}  // namespace game
