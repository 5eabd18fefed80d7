#pragma once
#include "engine/objects/component.h"

namespace game {

// Shows over a run of the special event what its task still asks for.
class RunnerSpecialEventUIController : public engine::Component {
 public:
  void CheckTaskState() {}  // there is progress
  void RunGameOver() {}     // the hero has celebrated
};

}  // namespace game
