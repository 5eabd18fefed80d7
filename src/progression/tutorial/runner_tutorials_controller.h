#pragma once

namespace game {

// The tutorials within a run.
class RunnerTutorialsController {
 public:
  void TryGetRunnerTutorialType() {}  // chooses the one that is due
  void TryToStartTutorial();          // that one
  bool IsGadgetTutorialInProgress() const { return false; }
};

}  // namespace game
