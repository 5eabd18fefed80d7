#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The page on child safety.
class ChildSafeState : public BaseGameState {
 public:
  explicit ChildSafeState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::ChildSafe) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the page on child safety");
  }
};

}  // namespace game
