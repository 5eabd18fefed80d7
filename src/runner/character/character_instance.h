#pragma once
#include "engine/component.h"

namespace game {

class MainCharacterAnimationController;

// A playable hero, on the root of his template.
class CharacterInstance : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  engine::Ref<MainCharacterAnimationController> mainCharacterAnimationController;
};

}  // namespace game
