#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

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
