#pragma once
#include "shell/states/base_game_state.h"
#include "shell/touch/haste_guard.h"

namespace game {

class GameOverController;
class GameOverUIController;

// The result of an endless run, and the ways on from it. It offers a video for the run's gold once more. A run of the
// special event only passes through.
class GameOverState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;  // the run's record, or nothing on return
  void OnAction(GameAction action, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnUnload() override;
  bool CanLoadGrid() const override { return true; }

 private:
  GameOverUIController& Screen() const;
  GameOverController& Scene() const;
  void LeaveSpecialEvent(bool fromRun);
  void PlayDoublingVideo();
  void OnGoldDoubled();
  void RestartGleamwise();
  void GoHome(bool runAgain);

  bool goldDoubled_ = false;
  HasteGuard haste_;  // the button for the next run lies where an offer to go on has just run out
};

}  // namespace game
