#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Announces new special events.
class NewSpecialEventsState : public BaseGameState {
 public:
  explicit NewSpecialEventsState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::NewSpecialEvents) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the notice on new events");
  }
};

}  // namespace game
