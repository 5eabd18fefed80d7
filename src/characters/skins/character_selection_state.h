#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The choice of the hero.
class CharacterSelectionState : public BaseGameState {
 public:
  explicit CharacterSelectionState(FCGameStateManager& manager)
      : BaseGameState(manager, GameStates::CharacterSelection) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the choice of a character");
  }
};

}  // namespace game
