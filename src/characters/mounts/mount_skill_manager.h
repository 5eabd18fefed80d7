#pragma once
#include "engine/objects/component.h"
#include "engine/objects/world.h"

namespace game {

// The button in the run's display that charges with coins and then releases the mount's skill.
class MountSkillManager : public engine::Component {
 public:
  void ChangeGoldAmount(int /*amount*/) { engine::Unbuilt("the mount's skill"); }
  void ResetSkillProgress(bool) { engine::Unbuilt("the mount's skill"); }
};

}  // namespace game
