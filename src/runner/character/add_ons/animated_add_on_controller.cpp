#include "runner/character/add_ons/animated_add_on_controller.h"

#include "animation/animation_state_machine.h"
#include "engine/objects/scene_object.h"
#include "runner/powers/gadgets/base_animation_controller.h"

namespace game {

CLASS(AnimatedAddOnController);

void AnimatedAddOnController::Describe(engine::Fields& f) {
  SkinnedAddOnController::Describe(f);
  f("AnimationStateMachine", animationStateMachine);
  f("SupportedActions", SupportedActions)("SupportedHitActions", SupportedHitActions);
}

void AnimatedAddOnController::Init(JointsController& joints) {
  SkinnedAddOnController::Init(joints);
  Enable(false);
  animationStateMachine->UpdateTime = false;
  ParameterActionIndex = animationStateMachine->FindParameterIndex("Action");
  ParameterHitActionIndex = animationStateMachine->FindParameterIndex("HitAction");
}

void AnimatedAddOnController::Enable(bool on) { Node().SetActive(on); }

void AnimatedAddOnController::TrySetAnimationAction(CharacterAction action) {
  const int position = PositionAmong<CharacterAction>(SupportedActions, action);
  if (position >= 0) animationStateMachine->SetIntTriggerParameter(ParameterActionIndex, position);
}

void AnimatedAddOnController::TrySetHitAnimationAction(HitAction action) {
  const int position = PositionAmong<HitAction>(SupportedHitActions, action);
  if (position >= 0) animationStateMachine->SetIntTriggerParameter(ParameterHitActionIndex, position);
}

void AnimatedAddOnController::OnUpdate(float deltaTime) {
  if (Running()) animationStateMachine->CustomUpdate(deltaTime);
}

}  // namespace game
