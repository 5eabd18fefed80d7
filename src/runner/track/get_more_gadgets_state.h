/*
 * Binds the GetMoreGadgets id to a game state, which the manager given to the constructor runs;
 * entering it goes through the base's entry first.
 */
#pragma once
#include "engine/world.h"
#include "shell/base_game_state.h"

namespace game {

// Offers another gadget within a run.
class GetMoreGadgetsState : public BaseGameState {
 public:
  explicit GetMoreGadgetsState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::GetMoreGadgets) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the offer of another gadget");
  }
};

}  // namespace game
