#pragma once
#include "engine/objects/world.h"
#include "runner/track/enums.h"
#include "shell/states/base_game_state.h"

namespace game {

struct GetMoreGadgetsData {  // what is offered
  game::GadgetType GadgetType = game::GadgetType::JetBike;
  bool CanShowTokens = true, CanShowVideo = false;  // the ways to pay
  int Price = 20;
};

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
