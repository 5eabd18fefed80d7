#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Asks for the gender.
class GenderGateState : public BaseGameState {
 public:
  explicit GenderGateState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::GenderGate) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the gender gate");
  }
};

}  // namespace game
