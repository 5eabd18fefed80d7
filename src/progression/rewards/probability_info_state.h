#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The chances of each prize.
class ProbabilityInfoState : public BaseGameState {
 public:
  explicit ProbabilityInfoState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::ProbabilityInfo) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the list of chances");
  }
};

}  // namespace game
