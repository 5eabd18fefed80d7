#pragma once
#include "shell/base_game_state.h"

namespace game {

class RunnerController;
class RunnerUIController;
struct RunnerEntryData;

// The run itself: how it is entered, paused, saved after a crash and ended.
class RunnerState : public BaseGameState {
 public:
  explicit RunnerState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Runner) {}
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnUnload() override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;  // wants a RunnerEntryData
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnAppPause() override;
  void OnUpdate() override;

  void TryToEndGame(bool isForce);  // once a run; forced: the player gave up
  bool CanChangeSaveme() const;     // there is an offer for another try

 private:
  void StartRun(const RunnerEntryData& entry);
  void StartMusic();
  void PauseRun();
  void OnCrashEnded();
  void EndRun();
  void TryShowInterstitialOrGameOver(bool isForce);
  void MeasureQuality();

  engine::Ref<RunnerController> runnerController;
  engine::Ref<RunnerUIController> runnerUiController;
  bool GameOver = true;    // or no run yet
  int64_t FrameCount = 0;  // measured until the picture's quality is known
  float TimeAdjust = 0;
  bool IsSpecialEvent = false, IsSpecialEventOutro = false;
};

}  // namespace game
