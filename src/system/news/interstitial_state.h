#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Stands in for an interstitial ad of the device side.
class InterstitialState : public BaseGameState {
 public:
  explicit InterstitialState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Interstitial) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("interstitials as a screen");
  }
};

}  // namespace game
