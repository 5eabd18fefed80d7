#pragma once
#include "shell/states/fc_game_state_manager.h"

namespace game {

// The question after the age gate. However it is left, the game starts; the answer isn't kept.
class GenderGateState : public BaseGameState {
 public:
  explicit GenderGateState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::GenderGate) {}

  void OnAction(GameAction action, const Value& data) override {
    if (action == GameAction::GenderSelected || action == GameAction::BackButton || action == GameAction::Close)
      gameStateManager->EnterFirstState();
    else
      BaseGameState::OnAction(action, data);
  }
};

}  // namespace game
