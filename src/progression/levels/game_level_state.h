#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The levels with their stars.
class GameLevelState : public BaseGameState {
 public:
  explicit GameLevelState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::GameLevel) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the level select");
  }
};

}  // namespace game
