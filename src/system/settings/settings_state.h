#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The settings.
class SettingsState : public BaseGameState {
 public:
  explicit SettingsState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Settings) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the settings");
  }
};

}  // namespace game
