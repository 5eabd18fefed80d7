#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The choice of a country, whose laws count.
class CountryOverrideState : public BaseGameState {
 public:
  explicit CountryOverrideState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::CountryOverride) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the choice of a country");
  }
};

}  // namespace game
