#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The main missions in their chapters.
class MainMissionState : public BaseGameState {
 public:
  explicit MainMissionState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::MainMissionState) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the main missions");
  }
};

}  // namespace game
