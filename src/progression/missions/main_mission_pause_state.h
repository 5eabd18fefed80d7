#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The pause of a run with a main mission.
class MainMissionPauseState : public BaseGameState {
 public:
  explicit MainMissionPauseState(FCGameStateManager& manager)
      : BaseGameState(manager, GameStates::MainMissionPauseState) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the pause with a mission");
  }
};

}  // namespace game
