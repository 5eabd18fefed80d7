#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The mall of virtual goods.
class MallState : public BaseGameState {
 public:
  explicit MallState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Mall) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the mall");
  }
};

}  // namespace game
