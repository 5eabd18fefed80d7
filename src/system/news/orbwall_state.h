#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Stands in for the wall of the publisher's other games.
class OrbwallState : public BaseGameState {
 public:
  explicit OrbwallState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Orbwall) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the wall of other games");
  }
};

}  // namespace game
