#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Shows one prize as a model.
class AlertPrizeState : public BaseGameState {
 public:
  explicit AlertPrizeState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::AlertPrize) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the prize popup");
  }
};

}  // namespace game
