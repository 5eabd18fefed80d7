#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The reward boxes and their timers.
class BountyBoxesState : public BaseGameState {
 public:
  explicit BountyBoxesState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::BountyBoxes) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the boxes screen");
  }
};

}  // namespace game
