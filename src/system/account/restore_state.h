#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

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
