#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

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
