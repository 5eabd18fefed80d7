#pragma once
#include "shell/states/base_game_state.h"

namespace game {

class MainMissionUIController;

// The mission screen, opened from the hub: rewards are claimed here, and a run for the current mission starts.
class MainMissionState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  MainMissionUIController& Screen() const;
  void Close();
  void Go();
};

}  // namespace game
