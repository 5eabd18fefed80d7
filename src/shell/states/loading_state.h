#pragma once
#include "shell/states/base_game_state.h"

namespace game {

// A plain waiting screen. The game starts with the loading bar of RZLoadingState.
class LoadingState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnAction(GameAction, const Value&) override {}
};

}  // namespace game
