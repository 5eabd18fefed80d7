#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The pause of a run of the special event.
class SpecialEventPasueUIState : public BaseGameState {
 public:
  explicit SpecialEventPasueUIState(FCGameStateManager& manager)
      : BaseGameState(manager, GameStates::SpecialEventPasueUIState) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the pause of an event");
  }
};

}  // namespace game
