#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The earlier missions screen; nothing opens it.
class MissionState : public BaseGameState {
 public:
  explicit MissionState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Mission) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the old missions screen");
  }
};

}  // namespace game
