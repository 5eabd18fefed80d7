#pragma once
#include <vector>

#include "data/enums.h"
#include "engine/objects/world.h"

namespace game {

// The glitter on the hero when a skill begins to act.
class VorodSkillEffect : public engine::Component {
 public:
  static VorodSkillEffect* Instance() {
    engine::Unbuilt("the effects of skills");
    return nullptr;
  }
  void PlaySkillEffect(const std::vector<SkillType>&) {}
};

}  // namespace game
