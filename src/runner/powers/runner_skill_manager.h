#pragma once
#include "data/enums.h"
#include "engine/objects/world.h"

namespace game {

// The skills offered within a run.
class RunnerSkillManager : public engine::Object {
 public:
  void Init() { engine::Unbuilt("skills"); }
  bool GetSkillState(SkillType) const { return false; }  // it was chosen in this run
  int GetCurrentBuff(SkillType) const { return 0; }

  bool Sprint = false;
};

}  // namespace game
