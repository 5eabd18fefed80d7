#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The first question for consent.
class GDPRState : public BaseGameState {
 public:
  explicit GDPRState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::GDPR) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the first consent dialog");
  }
};

}  // namespace game
