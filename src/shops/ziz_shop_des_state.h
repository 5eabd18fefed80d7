#pragma once
#include "engine/world.h"
#include "shell/base_game_state.h"

namespace game {

// Explains a prize of the arena's shop.
class ZIZShopDesState : public BaseGameState {
 public:
  explicit ZIZShopDesState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::ZIZShopDes) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the arena shop's explanation");
  }
};

}  // namespace game
