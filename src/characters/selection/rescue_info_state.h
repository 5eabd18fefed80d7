#pragma once
#include "shell/states/base_game_state.h"

namespace game {

// Tells how a caged friend is rescued. Its data is his CharacterType. Nothing in this edition leads here.
class RescueInfoState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
};

}  // namespace game
