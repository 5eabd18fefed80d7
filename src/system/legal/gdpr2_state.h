#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Consent for each provider of ads.
class GDPR2State : public BaseGameState {
 public:
  explicit GDPR2State(FCGameStateManager& manager) : BaseGameState(manager, GameStates::GDPR2) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the detailed consent dialog");
  }
};

}  // namespace game
