#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Tells which currency is missing and where to get it.
class NotMoneyTipUIState : public BaseGameState {
 public:
  explicit NotMoneyTipUIState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::NotMoneyTipUIState) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the tip on missing currency");
  }
};

}  // namespace game
