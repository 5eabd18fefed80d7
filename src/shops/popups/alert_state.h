#pragma once
#include "shell/states/base_game_state.h"

namespace game {

// The popup hub: every feature opens its popups here. It is never entered itself.
class AlertState : public BaseGameState {
 public:
  explicit AlertState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Alert) {}

  void ShowOpenGiftBox(int itemId);
};

}  // namespace game
