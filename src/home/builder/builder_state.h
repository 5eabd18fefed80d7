#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The map, where currency upgrades a world's attractions.
class BuilderState : public BaseGameState {
 public:
  explicit BuilderState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::BuilderState) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the builder");
  }
};

}  // namespace game
