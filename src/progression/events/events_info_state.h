#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Explains the special events.
class EventsInfoState : public BaseGameState {
 public:
  explicit EventsInfoState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::EventsInfo) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the events' explanation");
  }
};

}  // namespace game
