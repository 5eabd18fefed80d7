#pragma once

namespace game {

class RunnerController;

// The tutorials within a run.
class RunnerTutorialsController {
 public:
  void Init(RunnerController&) {}
  void EndRun() {}
  void Pause() {}
  void Resume() {}
  void TryGetRunnerTutorialType() {}           // chooses the one that is due
  void TryToStartTutorial();                   // that one
  void TryToPauseTutorialStepOnCollision() {}  // when it waits for one
  bool IsGadgetTutorialInProgress() const { return false; }
};

}  // namespace game
