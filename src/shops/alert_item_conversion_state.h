/*
 * Belongs to GameStates::AlertItemConversion, and on entry runs the base state's own entry before
 * it calls engine::Unbuilt for the conversion.
 */
#pragma once
#include "engine/world.h"
#include "shell/base_game_state.h"

namespace game {

// Offers to convert an item.
class AlertItemConversionState : public BaseGameState {
 public:
  explicit AlertItemConversionState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::AlertItemConversion) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("converting items");
  }
};

}  // namespace game
