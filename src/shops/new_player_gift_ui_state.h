/*
 * A placeholder for the gift's screen: on entry it calls the base class and then engine::Unbuilt
 * with the feature's name, and shows nothing itself.
 */
#pragma once
#include "engine/world.h"
#include "shell/base_game_state.h"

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
