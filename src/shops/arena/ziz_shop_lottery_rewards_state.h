#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// What a draw of the arena's lottery brought.
class ZIZShopLotteryRewardsState : public BaseGameState {
 public:
  explicit ZIZShopLotteryRewardsState(FCGameStateManager& manager)
      : BaseGameState(manager, GameStates::ZIZShopLotteryRewards) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the lottery's prizes");
  }
};

}  // namespace game
