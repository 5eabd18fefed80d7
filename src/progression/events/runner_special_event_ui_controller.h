#pragma once
#include "engine/objects/component.h"
#include "engine/objects/world.h"

namespace game {

// Shows over a run of the special event what its task still asks for.
class RunnerSpecialEventUIController : public engine::Component {
 public:
  void CheckTaskState() { engine::Unbuilt("the special event's panel"); }  // there is progress
  void RunGameOver() {}                                                    // the hero has celebrated
};

}  // namespace game
