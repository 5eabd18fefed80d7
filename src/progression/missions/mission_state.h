#pragma once
#include "shell/states/base_game_state.h"

namespace game {

// The place of an earlier missions screen. It is empty; only the tab bar's task tab leads here.
class MissionState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnAction(GameAction, const Value&) override;
  void OnExit(BaseGameState*, const Value&) override;
};

}  // namespace game
