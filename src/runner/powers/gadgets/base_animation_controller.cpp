/*
 * Makes an animation machine from a prefab, steps it by hand and turns actions into its integer
 * triggers. OnAwake must come first, because Init and the triggers use the machine and the
 * parameter indices found there. A derived rig lists what it supports, and an action's place in
 * that list is the value sent. Reset lets go of the model, so Init has to bind one again before
 * TryUpdate steps the machine.
 */
#include "runner/powers/gadgets/base_animation_controller.h"

#include "animation/animation_state_machine.h"
#include "engine/objects/scene_object.h"
#include "runner/character/base_animation_events.h"

namespace game {

CLASS(BaseAnimationController);

void BaseAnimationController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("AnimationStateMachinePrefab", AnimationStateMachinePrefab)("AnimationSet", AnimationSet);
}

void BaseAnimationController::OnAwake() {
  // A second call keeps the machine already made instead of adding another under the node.
  if (animationStateMachine) return;
  engine::SceneObject& node = engine::Instantiate(*AnimationStateMachinePrefab, &Node());
  animationStateMachine = node.Get<AnimationStateMachine>();
  baseAnimationEvents = node.Get<BaseAnimationEvents>();
  AnimationStateMachine& machine = *animationStateMachine;
  // The owner passes the time through TryUpdate, so the machine mustn't run on its own clock as
  // well.
  machine.UpdateTime = false;
  // A set name that isn't found, with a negative index, falls back to set 0.
  machine.CurrentAnimationSetIndex = std::max(machine.FindAnimationSetIndex(AnimationSet), 0);
  ParameterActionIndex = machine.FindParameterIndex("Action");
  ParameterHitActionIndex = machine.FindParameterIndex("HitAction");
  ParameterFightActionIndex = machine.FindParameterIndex("FightAction");
}

void BaseAnimationController::Init(engine::ClipAnimation& animation, CharacterType character,
                                   engine::SceneObject& soundsFrom) {
  animationStateMachine->SetTargetAnimation(&animation);
  baseAnimationEvents->CharacterAudioIndex = int(character);
  baseAnimationEvents->SoundEmitingTransform = soundsFrom;
}

bool BaseAnimationController::IsInitedAndActive() const {
  return Running() && animationStateMachine && animationStateMachine->GetTargetAnimation();
}

void BaseAnimationController::TryUpdate(float deltaTime) {
  if (IsInitedAndActive()) {
    NeedsReset = true;
    animationStateMachine->CustomUpdate(deltaTime);
  }
  // The events are updated even when no model is bound and the machine stands still.
  if (baseAnimationEvents) baseAnimationEvents->OnUpdate();
}

void BaseAnimationController::Reset() {
  if (animationStateMachine) {
    // The machine is reset while it still has its model, and only if it was stepped since the last
    // reset. A second Reset in a row skips this.
    if (std::exchange(NeedsReset, false)) animationStateMachine->Reset();
    animationStateMachine->SetTargetAnimation(nullptr);
  }
  if (baseAnimationEvents) baseAnimationEvents->Reset();
  Node().SetActive(false);
}

void BaseAnimationController::Trigger(int parameter, int position) {
  // Position 0 is a valid action, so only negatives are refused. The third action listed sends 2;
  // one that isn't listed gives -1 and sends nothing.
  if (position >= 0) animationStateMachine->SetIntTriggerParameter(parameter, position);
}

void BaseAnimationController::TrySetAnimationAction(CharacterAction action) {
  Trigger(ParameterActionIndex, PositionAmong(SupportedActions(), action));
}

void BaseAnimationController::TrySetHitAnimationAction(HitAction action) {
  Trigger(ParameterHitActionIndex, PositionAmong(SupportedHitActions(), action));
}

void BaseAnimationController::TrySetFightAction(FightAction action) {
  Trigger(ParameterFightActionIndex, PositionAmong(SupportedFightActions(), action));
}

}  // namespace game
