#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The arena's shop.
class ZIZShopState : public BaseGameState {
 public:
  explicit ZIZShopState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::ZIZShop) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the arena shop");
  }
};

}  // namespace game
