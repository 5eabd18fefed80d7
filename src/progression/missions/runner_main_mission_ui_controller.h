#pragma once
#include "engine/objects/world.h"

namespace game {

// The main mission and its progress in the run's display.
class RunnerMainMissionUIController : public engine::Component {
 public:
  void PlayMissionIn() { engine::Unbuilt("the mission in the run's display"); }
};

}  // namespace game
