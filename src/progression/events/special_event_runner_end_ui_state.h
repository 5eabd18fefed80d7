#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// What a run of the special event brought.
class SpecialEventRunnerEndUIState : public BaseGameState {
 public:
  explicit SpecialEventRunnerEndUIState(FCGameStateManager& manager)
      : BaseGameState(manager, GameStates::SpecialEventRunnerEndUIState) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the end of an event's run");
  }
};

}  // namespace game
