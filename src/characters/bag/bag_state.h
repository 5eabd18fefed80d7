#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The bag: gear, materials, composing.
class BagState : public BaseGameState {
 public:
  explicit BagState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Bag) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the bag");
  }
};

}  // namespace game
