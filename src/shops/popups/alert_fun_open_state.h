#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Announces an unlocked feature.
class AlertFunOpenState : public BaseGameState {
 public:
  explicit AlertFunOpenState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::AlertOpenFun) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the popup on new features");
  }
};

}  // namespace game
