#pragma once
#include "shell/actions/game_action.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

// The question after the age gate. However it is left, the game starts; the answer isn't kept.
class GenderGateState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;

  void OnAction(GameAction action, const Value& data) override {
    if (action == GameAction::GenderSelected || action == GameAction::BackButton || action == GameAction::Close)
      gameStateManager->EnterFirstState();
    else
      BaseGameState::OnAction(action, data);
  }
};

}  // namespace game
