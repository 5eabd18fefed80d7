#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Signs up for the arena's season.
class ZIZMainApplyState : public BaseGameState {
 public:
  explicit ZIZMainApplyState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::ZIZMainApply) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("signing up for the arena");
  }
};

}  // namespace game
