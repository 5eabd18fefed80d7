#pragma once
#include "engine/objects/world.h"

namespace game {

class RunnerController;

// The main mission and its progress in the run's display.
class RunnerMainMissionUIController : public engine::Component {
 public:
  void Init(RunnerController&) { engine::Unbuilt("the mission in the run's display"); }
  void PlayMissionIn() { engine::Unbuilt("the mission in the run's display"); }
};

}  // namespace game
