#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The banner of a special event.
class EventsBannerState : public BaseGameState {
 public:
  explicit EventsBannerState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Banner) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the events banner");
  }
};

}  // namespace game
