#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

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
