#pragma once
#include "engine/world.h"
#include "shell/base_game_state.h"

namespace game {

// What a purchase brought.
class RZRewardDialogState : public BaseGameState {
 public:
  explicit RZRewardDialogState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::RZRewardDialog) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the reward of a purchase");
  }
};

}  // namespace game
