#pragma once
#include "engine/world.h"
#include "shell/base_game_state.h"

namespace game {

// The list of what the player just received.
class AlertCommonRewardState : public BaseGameState {
 public:
  explicit AlertCommonRewardState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::AlertCommonReward) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the common reward popup");
  }
};

}  // namespace game
