#pragma once
#include "engine/world.h"
#include "shell/base_game_state.h"

namespace game {

// The token shop with its free box.
class ShopState : public BaseGameState {
 public:
  explicit ShopState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Shop) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the token shop");
  }
};

}  // namespace game
