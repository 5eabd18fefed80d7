#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The pause of a level run.
class GameLevelPauseState : public BaseGameState {
 public:
  explicit GameLevelPauseState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::GameLevelPause) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the pause of a level");
  }
};

}  // namespace game
