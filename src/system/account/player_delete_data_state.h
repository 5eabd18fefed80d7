#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Deletes the account after two questions.
class PlayerDeleteDataState : public BaseGameState {
 public:
  explicit PlayerDeleteDataState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::DeleteData) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("deleting the account");
  }
};

}  // namespace game
