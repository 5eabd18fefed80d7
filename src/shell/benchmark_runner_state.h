#pragma once
#include "engine/world.h"
#include "shell/base_game_state.h"

namespace game {

ENUM(BenchmarkMode, QualitySelectionBenchmark, PerformanceTest)

struct BenchmarkRunnerStateData {
  BenchmarkMode Mode = BenchmarkMode::QualitySelectionBenchmark;
  int FrameCount = 0;  // how long a PerformanceTest runs
};

// A run that plays itself and measures the device. It is entered when the start finds that the quality must be checked,
// which this edition never does.
class BenchmarkRunnerState : public BaseGameState {
 public:
  explicit BenchmarkRunnerState(FCGameStateManager& manager)
      : BaseGameState(manager, GameStates::BenchmarkRunnerState) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the benchmark run");
  }
};

}  // namespace game
