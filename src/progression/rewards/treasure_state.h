#pragma once
#include "shell/base_game_state.h"

namespace game {

// Opens gifts and lottery boxes for other features. It is never entered itself.
class TreasureState : public BaseGameState {
 public:
  explicit TreasureState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Treasure) {}
};

}  // namespace game
