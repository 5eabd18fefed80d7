#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The gift for new players.
class NewPlayerGiftUIState : public BaseGameState {
 public:
  explicit NewPlayerGiftUIState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::NewPlayerGiftUI) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the new player's gift");
  }
};

}  // namespace game
