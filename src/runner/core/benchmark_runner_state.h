#pragma once
#include "shell/states/base_game_state.h"

namespace game {

class PerformanceTest;
class RunnerController;
class RunnerUIController;

ENUM(BenchmarkMode, QualitySelectionBenchmark, PerformanceTest)

struct BenchmarkRunnerStateData {
  BenchmarkMode Mode = BenchmarkMode::QualitySelectionBenchmark;
  int FrameCount = 0;  // how long a PerformanceTest runs
};

// A run that plays itself and measures how fast the device draws it; the hub follows. It is entered when the start
// finds that the quality must be checked, which this edition never does, and from the debug page.
class BenchmarkRunnerState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnUnload() override;
  void OnAction(GameAction, const Value&) override {}
  void OnAppPause() override;
  void OnUpdate() override;

 private:
  void DoGameReset();
  void EndRun();
  void SetBenchmarkTestResultsAndContinue(int frameCount, float realTime);
  void SetPerformanceTestResults();

  BenchmarkRunnerStateData StateData;
  engine::Ref<RunnerController> runnerController;
  engine::Ref<RunnerUIController> runnerUiController;
  engine::Ref<PerformanceTest> performanceTest;  // only in that mode
  bool running_ = false;
  int FrameCount = 0;
  float measuredTime_ = 0;  // seconds, without the warm-up
  float SplashScreenProgres = 0.6f;
};

}  // namespace game
