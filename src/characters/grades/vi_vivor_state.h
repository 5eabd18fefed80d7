#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The hero's gear: grade, weapon, fashion.
class ViVivorState : public BaseGameState {
 public:
  explicit ViVivorState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Rerur) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the ninja screen");
  }
};

}  // namespace game
