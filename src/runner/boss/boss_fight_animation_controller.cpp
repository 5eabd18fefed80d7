/*
 * A boss's state machine is instantiated from a template, bound to a ship model and steered
 * through named parameters. SetBossASM has to come first, because Init and OnUpdate use the
 * machine unchecked; the setters do nothing without one. Init then gives it the model, OnUpdate
 * steps it and its events, and Reset lets go of both model and listeners but keeps the machine for
 * another Init.
 */
#include "runner/boss/boss_fight_animation_controller.h"

#include "animation/animation_graph.h"
#include "animation/animation_state_machine.h"
#include "engine/clips/clip_animation.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/bl_log.h"
#include "runner/boss/boss_animation_events.h"

namespace game {

CLASS(BossMachineDriver);
CLASS(BossFightAnimationController);
ANIMATION_ENUM("BossAction", BossFightAnimationAction);

void BossMachineDriver::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("AnimationSet", AnimationSet);
}

// The old machine goes with its whole object, and its events component with it, so listeners have
// to be added again afterwards.
void BossMachineDriver::CreateASM(const engine::SceneObject& prefab) {
  if (machine_) engine::Destroy(&machine_->Node());
  engine::SceneObject& node = engine::Instantiate(prefab, &Node());
  machine_ = node.Get<AnimationStateMachine>();
  AnimationEvents = node.Get<BossAnimationEvents>();
  AnimationEvents->OnAwake();
  // A negative index, for a set that isn't found, becomes 0, the first set.
  machine_->CurrentAnimationSetIndex = std::max(machine_->FindAnimationSetIndex(AnimationSet), 0);
  NeedsReset = false;
}

void BossMachineDriver::OnUpdate(float deltaTime) {
  machine_->CustomUpdate(deltaTime);
  NeedsReset = true;
  // The events follow the machine, so they work on the state of this frame.
  AnimationEvents->OnUpdate();
}

void BossMachineDriver::Reset() {
  if (!machine_) return;
  // A machine that hasn't been stepped since the last reset is still at its start and is spared
  // the work. The model and the listeners are let go in either case.
  if (std::exchange(NeedsReset, false)) machine_->Reset();
  machine_->SetTargetAnimation(nullptr);
  AnimationEvents->Reset();
  AnimationEvents->Cleanup();
}

void BossMachineDriver::SetASMScale(float speed) {
  if (machine_) machine_->SetASMPlaySpeed(speed);
}

void BossMachineDriver::SetTrigger(int action) {
  if (machine_) machine_->SetIntTriggerParameter(machine_->FindParameterIndex("Action"), action);
}

void BossMachineDriver::ResetTriggers() {
  if (machine_) machine_->ResetTriggerParameter(machine_->FindParameterIndex("Action"));
}

// A missing machine gives the same -1 as a missing parameter, so one test covers both.
void BossMachineDriver::SetInt(std::string_view name, int value) {
  if (const int index = machine_ ? machine_->FindParameterIndex(name) : -1; index >= 0)
    machine_->SetIntParameter(index, value);
}

void BossMachineDriver::SetBool(std::string_view name, bool value) {
  if (const int index = machine_ ? machine_->FindParameterIndex(name) : -1; index >= 0)
    machine_->SetBoolParameter(index, value);
}

// --- the ship of a fight ---

void BossFightAnimationController::SetBossASM(const engine::SceneObject& prefab) {
  CreateASM(prefab);
  // The callback belongs to the machine, so each new one needs it added.
  machine_->Callbacks.OnPostStateChangeEvent.Add(this, &BossFightAnimationController::OnPostStateChange);
}

void BossFightAnimationController::Init(engine::ClipAnimation& ship, CharacterType hero) {
  machine_->SetTargetAnimation(&ship);
  AnimationEvents->CharacterType = hero;
}

// The delegate is emptied first, so a state change caused by the reset can't report an end.
void BossFightAnimationController::Reset() {
  OnEndStateReached = {};
  BossMachineDriver::Reset();
}

// The model is set by Init and taken by Reset, so this holds only between the two.
bool BossFightAnimationController::IsInitedAndActive() const {
  return Running() && machine_ && machine_->GetTargetAnimation();
}

// Entering "End" on whichever layer counts, and the name is looked up only if somebody listens.
void BossFightAnimationController::OnPostStateChange(int layer, int, int state) {
  if (OnEndStateReached && machine_->GetLayerStateName(layer, state) == "End") OnEndStateReached();
}

// The trigger starts the throw and the integer selects the weapon's variant.
void BossFightAnimationController::DirtyDropAnim(WeaponType type) {
  SetAction(BossFightAnimationAction::DirtyDrop);
  SetInt("DirtyDrop", int(type));
}

void BossFightAnimationController::SetCagedCharacterType(CharacterType caged) {
  const bool isFriend = caged >= CharacterType::Selka && caged <= CharacterType::Oskar;
  if (!isFriend)
    BlLog::ErrorT("BossFightAnimationController", "ConvertCharacterTypeToCagedCharacterType doesn't support {0}",
                  engine::NameOf(caged));
  // The parameter counts from Selka: she is 0, the next type 1. A type outside the range is logged
  // and also gives 0.
  SetInt("CagedCharacter", isFriend ? int(caged) - int(CharacterType::Selka) : 0);
}

}  // namespace game
