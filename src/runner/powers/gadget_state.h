#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The gadgets of a run.
class GadgetState : public BaseGameState {
 public:
  explicit GadgetState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Gadget) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the gadget screen");
  }
};

}  // namespace game
