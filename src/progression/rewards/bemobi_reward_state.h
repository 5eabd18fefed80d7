#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// A free reward for the players of one store.
class BemobiRewardState : public BaseGameState {
 public:
  explicit BemobiRewardState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::BemobiRewardState) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the store's periodic reward");
  }
};

}  // namespace game
