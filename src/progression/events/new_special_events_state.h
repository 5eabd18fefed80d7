#pragma once
#include "shell/states/base_game_state.h"

namespace game {

// Announces new special events. It closes when the sequence on its screen has played "Hide".
class NewSpecialEventsState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnAction(GameAction action, const Value& data) override;
  void OnUnload() override;
  void CloseNewSpecialEventsStateCallback();

 private:
  bool AnimationPlaying = false;
};

}  // namespace game
