#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The shop for real money.
class RZShopState : public BaseGameState {
 public:
  explicit RZShopState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::RZShopState) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the real-money shop");
  }
};

}  // namespace game
