#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Lets the player choose some of several rewards.
class AlertSelectRewardState : public BaseGameState {
 public:
  explicit AlertSelectRewardState(FCGameStateManager& manager)
      : BaseGameState(manager, GameStates::AlertSelectReward) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("choosing rewards");
  }
};

}  // namespace game
