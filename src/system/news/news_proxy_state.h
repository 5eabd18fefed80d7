#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Stands in for the news that the device side shows.
class NewsProxyState : public BaseGameState {
 public:
  explicit NewsProxyState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::NewsProxy) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the news screen");
  }
};

}  // namespace game
