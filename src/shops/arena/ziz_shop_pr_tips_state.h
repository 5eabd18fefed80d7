#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The chances of the arena's lotteries.
class ZIZShopPRTipsState : public BaseGameState {
 public:
  explicit ZIZShopPRTipsState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::ZIZShopPRTips) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the arena shop's chances");
  }
};

}  // namespace game
