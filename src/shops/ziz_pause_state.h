#pragma once
#include "engine/world.h"
#include "shell/base_game_state.h"

namespace game {

// The pause of an endless run.
class ZIZPauseState : public BaseGameState {
 public:
  explicit ZIZPauseState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::ZIZPause) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the pause of a run");
  }
};

}  // namespace game
