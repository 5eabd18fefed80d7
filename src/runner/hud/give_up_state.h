#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Asks whether to give up the paused run.
class GiveUpState : public BaseGameState {
 public:
  explicit GiveUpState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::GiveUp) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("giving up");
  }
};

}  // namespace game
