#pragma once
#include "shell/states/base_game_state.h"

namespace game {

// Base of states that only close, by a button or by Back. All other actions go to the state below.
class ClosableState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnAction(GameAction action, const Value& data) override;
};

}  // namespace game
