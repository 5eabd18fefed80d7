#pragma once
#include "shell/states/base_game_state.h"

namespace game {

// A page of the guide over another screen, with the selected hero on show. The game makes no such state at present: its
// steps are drawn by the GuideUIController, which needs none. Unused in this edition.
class GuideState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;

  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
};

}  // namespace game
