#pragma once
#include <vector>

#include "engine/objects/object.h"
#include "runner/character/enums.h"

namespace engine {
class SceneObject;
}

namespace game {

class AnimatedAddOnController;

// The add-ons of one hero that have a state machine of their own and act along with him.
class CharacterAddOnsController {
 public:
  void Init(engine::SceneObject& character);
  void AttachAddOnController(AnimatedAddOnController& addOn);  // once
  void TrySetAnimationAction(CharacterAction action);
  void TrySetHitAnimationAction(HitAction action);
  void OnUpdate(float deltaTime);
  void Reset();  // hides them
  void DestroyAddOns();

  engine::Ref<engine::SceneObject> CharacterTransform;
  std::vector<engine::Ref<AnimatedAddOnController>> CharacterAddOnControllers;
};

}  // namespace game
