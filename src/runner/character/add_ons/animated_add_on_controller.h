#pragma once
#include "runner/character/add_ons/add_on_controller.h"
#include "runner/character/enums.h"

namespace game {

class AnimationStateMachine;

// An add-on with a state machine of its own, which acts along with the hero. It is hidden until it is enabled.
class AnimatedAddOnController : public SkinnedAddOnController {
 public:
  void Describe(engine::Fields&) override;
  void Init(JointsController& joints) override;
  void Enable(bool on);
  void TrySetAnimationAction(CharacterAction action);  // ignored unless it is supported
  void TrySetHitAnimationAction(HitAction action);
  void OnUpdate(float deltaTime);
  void OnDespawn() {}

  engine::Ref<AnimationStateMachine> animationStateMachine;
  // In the order in which its machine numbers them.
  std::vector<CharacterAction> SupportedActions;
  std::vector<HitAction> SupportedHitActions;

 private:
  int ParameterActionIndex = -1, ParameterHitActionIndex = -1;
};

}  // namespace game
