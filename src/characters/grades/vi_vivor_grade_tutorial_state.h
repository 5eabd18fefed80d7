#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Explains the ninja grades.
class ViVivorGradeTutorialState : public BaseGameState {
 public:
  explicit ViVivorGradeTutorialState(FCGameStateManager& manager)
      : BaseGameState(manager, GameStates::VorodGradeTutorial) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the grades' tutorial");
  }
};

}  // namespace game
