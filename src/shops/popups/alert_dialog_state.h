#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The common question with OK and cancel.
class AlertDialogState : public BaseGameState {
 public:
  explicit AlertDialogState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::AlertDialog) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the confirm dialog");
  }
};

}  // namespace game
