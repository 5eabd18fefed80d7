#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Offers what is missing for a purchase.
class NotEnoughCurrencyState : public BaseGameState {
 public:
  explicit NotEnoughCurrencyState(FCGameStateManager& manager)
      : BaseGameState(manager, GameStates::NotEnoughCurrency) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the offer for missing currency");
  }
};

}  // namespace game
