#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The stars of a level run.
class GameLevelEndState : public BaseGameState {
 public:
  explicit GameLevelEndState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::GameLevelEnd) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the result of a level");
  }
};

}  // namespace game
