/*
 * Turns what happens to the hero into parameters of his animation state machine, whose graph then
 * chooses the clips. Init must come first, as it stores the machine and looks up the parameter
 * indices that the setters use. Actions and hits are also offered to his add-ons and, if there is
 * one, to the gadgets controller, so that these move along with him. OnUpdate then advances the
 * machine, the add-ons and the gadgets in this order.
 */
#include "runner/character/main_character_animation_controller.h"

#include "animation/animation_graph.h"
#include "animation/animation_state_machine.h"
#include "engine/geometry/random.h"
#include "foundation/util/static_random.h"
#include "runner/character/add_ons/character_add_ons_controller.h"
#include "runner/powers/runner_gadgets_controller.h"

namespace game {

ANIMATION_ENUM("HeroAction", CharacterAction);
ANIMATION_ENUM("HeroHitAction", HitAction);
ANIMATION_ENUM("HeroFightAction", FightAction);
ANIMATION_ENUM("HeroJumpType", JumpType);
ANIMATION_ENUM("HeroFeverAttack", FeverAttackType);
ANIMATION_ENUM("HeroSideRunStatus", SideRunStatus);
ANIMATION_ENUM("HeroBuilderStatus", BuilderStatus);

MainCharacterAnimationController::MainCharacterAnimationController()
    : CharacterAddonsController(std::make_unique<CharacterAddOnsController>()) {}
MainCharacterAnimationController::~MainCharacterAnimationController() = default;

void MainCharacterAnimationController::Init(AnimationStateMachine& machine, CharacterAnimationEvents& events,
                                            game::CharacterType type) {
  animationStateMachine = machine;
  characterAnimationEvents = events;
  CharacterType = type;
  // Looks each name up once. The indices stand in the order of kParameters, so a Parameter's place
  // finds the machine's index without a search by name.
  for (size_t i = 0; i < kParameters.size(); ++i) indices_[i] = machine.FindParameterIndex(kParameters[i]);
  events.mainCharacterAnimationController = this;
  SetCharacterIndex(GetRightCharacterIndex(type));
  machine.Callbacks.OnPostStateChangeEvent.Add(this, &MainCharacterAnimationController::OnPostStateChangeEvent);
}

void MainCharacterAnimationController::Reset() {
  animationStateMachine->Reset();
  characterAnimationEvents->Reset();
  SetDefaultIdleAnimationPicker();
  // Given again after the machine's reset, from the type kept by Init, as the hero himself hasn't
  // changed.
  SetCharacterIndex(GetRightCharacterIndex(CharacterType));
}

void MainCharacterAnimationController::OnUpdate(float deltaTime) {
  if (!Enabled) return;
  // A disabled machine holds only his own clips; add-ons and gadgets still advance. Enabled of
  // this controller, tested above, stops all three.
  if (animationStateMachine->Enabled()) animationStateMachine->CustomUpdate(deltaTime);
  CharacterAddonsController->OnUpdate(deltaTime);
  if (runnerGadgetsController) runnerGadgetsController->OnUpdate(deltaTime);
}

void MainCharacterAnimationController::EndRun() {
  characterAnimationEvents->StopLoopAudioEvent(BaseAnimationEvents::WindLoop);
  CharacterAddonsController->Reset();
}

void MainCharacterAnimationController::OnPostStateChangeEvent(int layer, int, int) {
  // Comes after the change, so the mask is that of the new state. Only the base layer's is passed
  // on, and changes in other layers leave the parameter alone.
  if (layer == 0) Set("BaseLayerAttributes", animationStateMachine->GetLayerStateAttributeMask(0));
}

void MainCharacterAnimationController::SetASMSpeed(float speed) { animationStateMachine->Speed = speed; }

void MainCharacterAnimationController::SetInt(Parameter parameter, int value) {
  animationStateMachine->SetIntParameter(indices_[parameter.place], value);
}

void MainCharacterAnimationController::SetFloat(Parameter parameter, float value) {
  animationStateMachine->SetFloatParameter(indices_[parameter.place], value);
}

// --- actions ---

void MainCharacterAnimationController::SetAnimationAction(Action action) {
  // A new number for each action, set before the action itself, so the graph finds both when it
  // next updates and can choose among variants.
  Set("GenericChance", StaticRandom::Next(10));
  CharacterAddonsController->TrySetAnimationAction(action);
  if (runnerGadgetsController) runnerGadgetsController->TrySetAnimationAction(action);
  Set("Action", action);
}

void MainCharacterAnimationController::SetAnimationHitAction(HitAction action) {
  CharacterAddonsController->TrySetHitAnimationAction(action);
  if (runnerGadgetsController) runnerGadgetsController->TrySetHitAnimationAction(action);
  // Picks one of two crash variants, before the action that may need it.
  Set("CrashIndex", StaticRandom::Next(2));
  Set("HitAction", action);
}

// Raises the Fight flag as well; SetFightActionWithoutFight is the way to change the action and
// leave the flag alone.
void MainCharacterAnimationController::SetFightAction(FightAction action) {
  Set("Fight", true);
  SetFightActionWithoutFight(action);
  if (runnerGadgetsController) runnerGadgetsController->TrySetFightAction(action);
}

void MainCharacterAnimationController::SetKiting(bool on) {
  // Kiting counts as being in the air, so the flag changes together with the action, and ending it
  // clears the flag too.
  SetAnimationInAir(on);
  SetAnimationAction(on ? Action::StartKiting : Action::EndKiting);
}

void MainCharacterAnimationController::StartSideRun(int side) {
  Play(Action::SideRun, "SideRunStatus", SideRunStatus::In);
  Set("SideRun", side);
}

// A trigger of its own: he stands until the clip's end, so no other action of this frame may take its place.
void MainCharacterAnimationController::TransitionToFever() {
  SetAnimationAction(Action::StartFever);
  SetCustomTrigger("FeverBegins");
}

void MainCharacterAnimationController::SetCustomTriggerIndex(std::string_view name, int value) {
  const int index = animationStateMachine->FindParameterIndex(name);
  // The name comes from the caller and may be missing from this hero's graph. A negative index
  // means that, and the trigger is then dropped.
  if (index >= 0) animationStateMachine->SetIntTriggerParameter(index, value);
}

void MainCharacterAnimationController::SetAnimationInAir(bool on) {
  Set("InAir", on);
  if (runnerGadgetsController) runnerGadgetsController->TrySetAnimationInAir(on);
}

void MainCharacterAnimationController::SetAnimationRandomTeleportInAnimation() {
  Set("RandomTeleportInAnimation", engine::Random::Shared().Range(-1, 2) == 1);
}

// --- times and variants ---

void MainCharacterAnimationController::SetIntroAnimationTime(float deltaTime) {
  float time = 0, length = 0;
  animationStateMachine->GetLayerAnimationTime(0, time, length);
  // Yields the point one frame before the clip's end as a share of its length: 2 seconds with a
  // frame of 0.02 give 0.99. A length of 0 gives 1 and avoids the division.
  SetFloat("IntroAnimationTime", length > 0 ? (length - deltaTime) / length : 1);
}

void MainCharacterAnimationController::SetAnimationTime(float time) {
  // Only layers 0 and 1 have a time parameter of their own; on any other layer the call does
  // nothing.
  const int layer = animationStateMachine->CurrentLayerIndex;
  if (layer == 0) SetFloat("AnimationTime_0", time);
  if (layer == 1) SetFloat("AnimationTime_1", time);
}

void MainCharacterAnimationController::SetAnimationIndex(int index) {
  SetAnimationIndexForLayer(index, animationStateMachine->CurrentLayerIndex);
}

// As with the times, an index for a layer other than 0 or 1 is ignored.
void MainCharacterAnimationController::SetAnimationIndexForLayer(int index, int layer) {
  if (layer == 0) Set("AnimationIndex_0", index);
  if (layer == 1) Set("AnimationIndex_1", index);
}

void MainCharacterAnimationController::InverseNormalizedTime() {
  auto& layer = animationStateMachine->Layers.at(size_t(animationStateMachine->CurrentLayerIndex));
  // For a clip that runs the opposite way: if the last one was left at 0.3, this one starts at
  // 0.7, with as much still to go as the last had played.
  layer.CurrentNormalizedTime = 1 - layer.PreviousNormalizedTime;
}

void MainCharacterAnimationController::ContinueNormalizedTime() {
  auto& layer = animationStateMachine->Layers.at(size_t(animationStateMachine->CurrentLayerIndex));
  // For a clip that matches the last one in time: left at 0.3, it goes on at 0.3 instead of
  // starting over.
  layer.CurrentNormalizedTime = layer.PreviousNormalizedTime;
}

}  // namespace game
