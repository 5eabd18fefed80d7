/*
 * A state registered as ZIZShopLottery, whose entry does the base state's work first and then
 * calls Unbuilt with the name of the screen.
 */
#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Opens chests, gifts and lottery boxes.
class ZIZShopLotteryState : public BaseGameState {
 public:
  explicit ZIZShopLotteryState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::ZIZShopLottery) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the chest-opening screen");
  }
};

}  // namespace game
