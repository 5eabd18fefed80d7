#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Shows a reward and offers to convert it.
class RewardPopupState : public BaseGameState {
 public:
  explicit RewardPopupState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::RewardPopup) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the reward popup");
  }
};

}  // namespace game
