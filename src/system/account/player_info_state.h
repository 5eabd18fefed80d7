#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The player's profile.
class PlayerInfoState : public BaseGameState {
 public:
  explicit PlayerInfoState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::PlayerInfo) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the player's profile");
  }
};

}  // namespace game
