#pragma once
#include "engine/world.h"

namespace game {

// The fever's energy, which outlives a run.
class FeverManager : public engine::Object {
 public:
  void Init() { engine::Unbuilt("fever"); }
};

}  // namespace game
