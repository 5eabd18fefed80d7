#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The list of legal pages.
class LegalTermsState : public BaseGameState {
 public:
  explicit LegalTermsState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::LegalTerms) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the legal pages");
  }
};

}  // namespace game
