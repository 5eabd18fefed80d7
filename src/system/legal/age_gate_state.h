#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Asks for the year of birth.
class AgeGateState : public BaseGameState {
 public:
  explicit AgeGateState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::AgeGate) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the age gate");
  }
};

}  // namespace game
