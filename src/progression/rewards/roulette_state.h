#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The reward wheel.
class RouletteState : public BaseGameState {
 public:
  explicit RouletteState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Reward) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the reward wheel");
  }
};

}  // namespace game
