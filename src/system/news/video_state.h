#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Stands in for a video of the device side.
class VideoState : public BaseGameState {
 public:
  explicit VideoState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Video) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("videos as a screen");
  }
};

}  // namespace game
