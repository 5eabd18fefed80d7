#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Tells how a caged friend is rescued.
class RescueInfoState : public BaseGameState {
 public:
  explicit RescueInfoState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::RescueInfo) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the hint on rescuing friends");
  }
};

}  // namespace game
