#pragma once
#include "shell/actions/game_action.h"
#include "shell/states/base_game_state.h"

namespace game {

// The gift for new players. Nothing in this edition opens it, and it can't be bought.
class NewPlayerGiftUIState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;

  void OnAction(GameAction action, const Value& data) override {
    if (action == GameAction::Close || action == GameAction::BackButton)
      ChangeState(nullptr);
    else if (action != GameAction::NewPlayerGiftBuy)
      BaseGameState::OnAction(action, data);
  }
};

}  // namespace game
