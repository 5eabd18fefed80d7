#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Offers to convert an item.
class AlertItemConversionState : public BaseGameState {
 public:
  explicit AlertItemConversionState(FCGameStateManager& manager)
      : BaseGameState(manager, GameStates::AlertItemConversion) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("converting items");
  }
};

}  // namespace game
