#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Offers gems when they don't suffice.
class NotEnoughGemsState : public BaseGameState {
 public:
  explicit NotEnoughGemsState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::NotEnoughGems) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the offer for missing gems");
  }
};

}  // namespace game
