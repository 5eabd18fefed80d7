#pragma once
#include "engine/world.h"
#include "shell/base_game_state.h"

namespace game {

// The comic that a new player sees first.
class EnterComicState : public BaseGameState {
 public:
  explicit EnterComicState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::EnterComicState) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the intro comic");
  }
};

}  // namespace game
