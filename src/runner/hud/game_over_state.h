#pragma once
#include "engine/world.h"
#include "shell/base_game_state.h"

namespace game {

// What the run brought, and the way to the next one.
class GameOverState : public BaseGameState {
 public:
  explicit GameOverState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::GameOver) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the game-over screen");
  }
};

}  // namespace game
