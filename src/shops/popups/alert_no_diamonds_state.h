#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Tells that magatama don't suffice.
class AlertNoDiamondsState : public BaseGameState {
 public:
  explicit AlertNoDiamondsState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::AlertNoDiamonds) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the popup on missing magatama");
  }
};

}  // namespace game
