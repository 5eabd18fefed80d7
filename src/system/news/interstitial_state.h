#pragma once
#include "system/news/native_state.h"

namespace game {

// An ad between two screens. The publisher's SDK shows its own without this state.
class InterstitialState : public NativeState {
 public:
  using NativeState::NativeState;

  bool TryOpen(std::string currentState, std::string previousState) {
    CurrentState = std::move(currentState);
    PreviousState = std::move(previousState);
    return ChangeState(this);
  }

  std::string CurrentState, PreviousState;  // the names of the screens that it came between
};

}  // namespace game
