#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The hero's mounts.
class MountState : public BaseGameState {
 public:
  explicit MountState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Mount) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the mounts");
  }
};

}  // namespace game
