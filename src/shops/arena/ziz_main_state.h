#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The arena: season, ticket, rank.
class ZIZMainState : public BaseGameState {
 public:
  explicit ZIZMainState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::ZIZMain) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the arena");
  }
};

}  // namespace game
