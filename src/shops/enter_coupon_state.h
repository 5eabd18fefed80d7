/*
 * Entering this state runs the base class's entry and then does nothing more than pass the name of
 * its feature to engine::Unbuilt.
 */
#pragma once
#include "engine/world.h"
#include "shell/base_game_state.h"

namespace game {

// Takes a coupon's code.
class EnterCouponState : public BaseGameState {
 public:
  explicit EnterCouponState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::EnterCoupon) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the coupon entry");
  }
};

}  // namespace game
