#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The special event's tasks and rewards.
class SpecialEventState : public BaseGameState {
 public:
  explicit SpecialEventState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::SpecialEventState) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the special event");
  }
};

}  // namespace game
