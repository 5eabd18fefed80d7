#pragma once
#include "engine/world.h"
#include "shell/base_game_state.h"

namespace game {

// Offers to go on after a crash.
class SaveMeState : public BaseGameState {
 public:
  explicit SaveMeState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::SaveMe) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the save-me offer");
  }
};

}  // namespace game
