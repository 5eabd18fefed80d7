#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// What the friends say to one another.
class StoryDialogState : public BaseGameState {
 public:
  explicit StoryDialogState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::StoryDialogState) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("story dialogs");
  }
};

}  // namespace game
