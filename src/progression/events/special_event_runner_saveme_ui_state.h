#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Offers to go on after a crash in the special event.
class SpecialEventRunnerSavemeUIState : public BaseGameState {
 public:
  explicit SpecialEventRunnerSavemeUIState(FCGameStateManager& manager)
      : BaseGameState(manager, GameStates::SpecialEventRunnerSavemeUIState) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the save-me offer of an event");
  }
};

}  // namespace game
