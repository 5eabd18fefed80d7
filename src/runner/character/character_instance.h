#pragma once
#include "engine/objects/component.h"
#include "runner/character/enums.h"

namespace game {

class FCCharacterController;
class MainCharacterAnimationController;

// A playable hero, on the root of his template.
class CharacterInstance : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void InstantiateRunnerEffects();  // those that he carries in runs
  engine::Ref<FCCharacterController> characterController;
  engine::Ref<MainCharacterAnimationController> mainCharacterAnimationController;
  game::CharacterType CharacterType = game::CharacterType::Rufo;
};

}  // namespace game
