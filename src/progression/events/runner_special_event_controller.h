#pragma once
#include "engine/objects/world.h"

namespace game {

class RunnerController;

// The special event within a run: ends the run when its task is done.
class RunnerSpecialEventController {
 public:
  void Init(RunnerController&) {}
  void StartRun() { engine::Unbuilt("the special event's run"); }
  void OnUpdate() {}
  void OnCrash() {}
  void OnSaveMeUsed() {}
  void OnSuperPowerEnd() {}
  void EndRun() {}
};

}  // namespace game
