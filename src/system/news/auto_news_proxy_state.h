#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// News that open by themselves.
class AutoNewsProxyState : public BaseGameState {
 public:
  explicit AutoNewsProxyState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::AutoNewsProxy) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("news that open by themselves");
  }
};

}  // namespace game
