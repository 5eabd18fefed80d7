#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Opens a reward box.
class BoxesRewardState : public BaseGameState {
 public:
  explicit BoxesRewardState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::BoxesReward) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("opening boxes");
  }
};

}  // namespace game
