#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The arena's leaderboard.
class ZIZMainRankState : public BaseGameState {
 public:
  explicit ZIZMainRankState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::ZIZMainRank) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the arena's leaderboard");
  }
};

}  // namespace game
