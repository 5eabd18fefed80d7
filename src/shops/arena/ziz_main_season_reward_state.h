#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The reward of the arena's last season.
class ZIZMainSeasonRewardState : public BaseGameState {
 public:
  explicit ZIZMainSeasonRewardState(FCGameStateManager& manager)
      : BaseGameState(manager, GameStates::ZIZMainSeasonReward) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the season's reward");
  }
};

}  // namespace game
