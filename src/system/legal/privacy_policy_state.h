#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The privacy page.
class PrivacyPolicyState : public BaseGameState {
 public:
  explicit PrivacyPolicyState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::PrivacyPolicy) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the privacy page");
  }
};

}  // namespace game
