#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Offers to go on after a crash, with the mission's progress.
class MainMissionSaveMeState : public BaseGameState {
 public:
  explicit MainMissionSaveMeState(FCGameStateManager& manager)
      : BaseGameState(manager, GameStates::MainMissionSaveMeState) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the save-me offer with a mission");
  }
};

}  // namespace game
