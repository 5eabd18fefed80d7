#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The list of special events.
class EventsState : public BaseGameState {
 public:
  explicit EventsState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Events) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the events hub");
  }
};

}  // namespace game
