#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Announces a new rank in the arena.
class ZIZRankChangeState : public BaseGameState {
 public:
  explicit ZIZRankChangeState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::ZIZRankChange) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("a new rank in the arena");
  }
};

}  // namespace game
