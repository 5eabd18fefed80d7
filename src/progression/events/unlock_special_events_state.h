#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Tells when special events unlock.
class UnlockSpecialEventsState : public BaseGameState {
 public:
  explicit UnlockSpecialEventsState(FCGameStateManager& manager)
      : BaseGameState(manager, GameStates::UnlockSpecialEvents) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the notice on locked events");
  }
};

}  // namespace game
