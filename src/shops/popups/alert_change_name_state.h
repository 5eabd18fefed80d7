#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Gives the player another name.
class AlertChangeNameState : public BaseGameState {
 public:
  explicit AlertChangeNameState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::AlertChangeName) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("renaming");
  }
};

}  // namespace game
