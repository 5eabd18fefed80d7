#pragma once
#include "engine/world.h"

namespace game {

// The fever's energy, which outlives a run.
class FeverManager : public engine::Object {
 public:
  void Init() { engine::Unbuilt("fever"); }
  bool CanUseFever() const { return false; }  // there is energy enough
};

}  // namespace game
