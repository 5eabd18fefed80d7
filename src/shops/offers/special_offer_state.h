#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// A special offer.
class SpecialOfferState : public BaseGameState {
 public:
  explicit SpecialOfferState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::SpecialOfferState) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the special offer");
  }
};

}  // namespace game
