#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The three goals before a level run.
class GameLevelEnterState : public BaseGameState {
 public:
  explicit GameLevelEnterState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::GameLevelEnter) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the briefing of a level");
  }
};

}  // namespace game
