#pragma once
#include <memory>

#include "engine/content/enum_names.h"

namespace game {

class BaseTutorialController;
class RunnerController;

ENUM(RunnerTutorialType, None, Runner, Rooftop, Gadget)

// Chooses among the step controllers that teach within a run, and passes the run's events on to the chosen one. The run
// controller owns it. This edition gives it none: its first run is taught by the triggers of the tutorial stage.
class RunnerTutorialsController {
 public:
  RunnerTutorialsController();
  ~RunnerTutorialsController();

  void Add(RunnerTutorialType type, RunnerController& run);  // a controller of that type
  RunnerTutorialType TryGetRunnerTutorialType();             // the first that is due becomes the active one
  bool NextTutorialLevelBlock();                             // whether the active one is through
  void TryToStartTutorial();
  void TryToPauseTutorialStepOnCollision();
  void Pause();
  void Resume();
  void EndRun();
  void OnTutorialEnd(const BaseTutorialController& controller);
  bool IsGadgetTutorialInProgress() const {
    return ActiveTutorialController && ActiveTutorialController == gadget_.get();
  }

  BaseTutorialController* ActiveTutorialController = nullptr;  // one of its own

 private:
  std::unique_ptr<BaseTutorialController> basic_, gadget_, rooftop_;
};

}  // namespace game
