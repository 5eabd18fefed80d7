#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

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
