#pragma once
#include "data/config/table.h"
#include "runner/track/enums.h"
#include "shell/states/base_game_state.h"

#include <optional>
#include "audio/enums.h"
#include "shell/actions/game_action.h"

namespace game {

class RunnerController;
class RunnerStateData;
class RunnerUIController;
struct GetMoreGadgetsData;
struct RunnerEntryData;

// The run itself: how it is entered, paused, saved after a crash and ended.
//
//   runner_state.cpp      entering, actions, each frame
//   runner_state_end.cpp  won levels, crashes, the end and what follows it
class RunnerState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnUnload() override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;  // wants a RunnerEntryData
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnAppPause() override;
  void OnUpdate() override;

  void TryToEndGame(bool isForce);  // once a run; forced: the player gave up
  bool IsOver() const { return GameOver; }
  bool CanChangeSaveme() const;  // there is an offer for another try
  void PauseBossQteProcess();    // the prompt of a boss's quick-time event
  void ResumeBossQteProcess();
  void OpenGamePauseDialog() { OnAction(GameAction::Pause, {}); }

 private:
  void StartRun(const RunnerEntryData& entry);
  void StartMusic();
  MusicState MusicStateOfRun() const;
  void OnGameoverRestart();
  void OnAnyStateEnter(BaseGameState* previousState, const Value& data);
  bool IsMissionOpen() const;  // the run counts for a main mission that isn't done
  std::optional<GameStates> PauseScreen() const;
  bool MayPause() const;  // the pause button shows just then
  void PauseRun();
  void TryOfferGadget(const Value& data);
  GetMoreGadgetsData PrepareGetMoreGadgetsData(GadgetType gadget) const;
  void MeasureQuality();
  void ReportLoaded() const;
  void ReportEntered() const;

  void OnLevelWon();
  void OnVideoDouble(const Value& result);
  void OnCrashEnded();
  bool IsWon() const;
  GameStates SaveMeScreen() const;
  void CheckAliCloudEvent() const;
  void EndRun(bool isForce);
  bool CheckShowGameOverLottey(bool isForce);
  void OnGameOverLotteyQueueComplete(const Value& isForce);
  void TryShowInterstitialOrGameOver(bool isForce);
  void ShowLevelEnd(RunnerStateData& run);

  engine::Ref<RunnerController> runnerController;
  engine::Ref<RunnerUIController> runnerUiController;
  bool GameOver = true;    // or no run yet
  int64_t FrameCount = 0;  // measured until the picture's quality is known
  float TimeAdjust = 0;
  bool IsSpecialEvent = false;
  bool IsSpecialEventOutro = false;  // the end of an event or a won level is shown: no pause
  ItemPairs videoReward;             // of the level just won; a video gives it again
};

}  // namespace game
