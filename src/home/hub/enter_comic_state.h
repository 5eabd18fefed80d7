#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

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
