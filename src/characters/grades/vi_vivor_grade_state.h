#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The hero's ninja grade and its next step.
class ViVivorGradeState : public BaseGameState {
 public:
  explicit ViVivorGradeState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::VorodGrade) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the ninja grades");
  }
};

}  // namespace game
