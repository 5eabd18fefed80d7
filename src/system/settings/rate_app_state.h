#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Asks for a rating in the store.
class RateAppState : public BaseGameState {
 public:
  explicit RateAppState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::RateApp) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the rating dialog");
  }
};

}  // namespace game
