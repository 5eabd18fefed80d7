#pragma once
#include "engine/world.h"

namespace game {

// Lets effects slow down and stop with the run.
struct GameTimeManager {
  static void Init() { engine::Unbuilt("effects that follow the run's time"); }
};

}  // namespace game
