#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Makes sure of that choice.
class RestoreConfirmState : public BaseGameState {
 public:
  explicit RestoreConfirmState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::RestoreConfirm) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("confirming a restored game");
  }
};

}  // namespace game
