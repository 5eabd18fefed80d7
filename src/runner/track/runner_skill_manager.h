#pragma once
#include "engine/world.h"

namespace game {

// The skills offered within a run.
class RunnerSkillManager : public engine::Object {
 public:
  void Init() { engine::Unbuilt("skills"); }
};

}  // namespace game
