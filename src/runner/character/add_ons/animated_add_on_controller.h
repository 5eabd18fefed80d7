#pragma once
#include "engine/objects/world.h"
#include "runner/character/add_ons/add_on_controller.h"
#include "runner/character/enums.h"

namespace game {

// An add-on with a state machine of its own, which acts along with the hero.
class AnimatedAddOnController : public SkinnedAddOnController {
 public:
  void Enable(bool) { engine::Unbuilt("animated add-ons"); }
  void TrySetAnimationAction(CharacterAction) {}
  void TrySetHitAnimationAction(HitAction) {}
  void OnUpdate(float /*deltaTime*/) {}
  void OnDespawn() {}
};

}  // namespace game
