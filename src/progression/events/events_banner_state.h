#pragma once
#include "shell/states/base_game_state.h"

namespace game {

// A banner for the special event. The state below it runs on and gets the player's actions.
class EventsBannerState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnUpdate() override;
  void OnAction(GameAction action, const Value& data) override;
  bool NotifyStateBelow(GameAction action, const Value& data);  // false when there is none
};

}  // namespace game
