#pragma once
#include "shell/states/closable_state.h"

namespace game {

// Tells how a caged friend is rescued. Its data is his CharacterType. Nothing in this edition leads here.
class RescueInfoState : public ClosableState {
 public:
  using ClosableState::ClosableState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
};

}  // namespace game
