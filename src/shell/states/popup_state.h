#pragma once
#include "shell/states/base_game_state.h"
#include "shell/states/ui_controller.h"

namespace game {

// Base of the popups of the hub: each has a screen of its own class, and drops the actions that it doesn't know, so
// that nothing happens behind it.
template <class ScreenClass>
class PopupState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnAction(GameAction, const Value&) override {}

 protected:
  ScreenClass& Screen() const { return static_cast<ScreenClass&>(*uiController); }  // while it is loaded
  void GoBack() { ChangeState(nullptr); }
};

}  // namespace game
