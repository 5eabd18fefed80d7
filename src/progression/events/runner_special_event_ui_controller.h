#pragma once
#include "engine/objects/component.h"
#include "engine/objects/world.h"

namespace game {

class RunnerController;

// Shows over a run of the special event what its task still asks for.
class RunnerSpecialEventUIController : public engine::Component {
 public:
  void Init(RunnerController&) { engine::Unbuilt("the special event's panel"); }
  void CheckTaskState() { engine::Unbuilt("the special event's panel"); }  // there is progress
  void RunGameOver() {}                                                    // the hero has celebrated
};

}  // namespace game
