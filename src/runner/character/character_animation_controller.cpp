/*
 * Translates events of a run, such as crashes, lane changes and wobbles, into actions and flags of
 * the current hero's animation controller. It also listens to his state machine, to fit
 * lane-change clips to the running speed at the moment they begin. SetCharacter has to come before
 * the other calls, since apart from HideAllProps they use the hero without a check.
 */
#include "runner/character/character_animation_controller.h"

#include "animation/animation_state_machine.h"
#include "runner/character/add_ons/character_add_ons_controller.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/effects/camera_shake_controller.h"
#include "shell/main.h"

namespace game {

CLASS(CharacterAnimationController);

static void ShakeCamera(float intensity) {
  if (auto& shake = Main::Instance().cameraFollowPlayer->cameraShakeController) shake->Shake(intensity, 0.5f);
}

void CharacterAnimationController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("CharacterPathKinematics", characterPathKinematics);
  f("MinLaneChangeSpeed", MinLaneChangeSpeed)("MaxLaneChangeSpeed", MaxLaneChangeSpeed);
}

// The hero is set first, because Reset already works through his controller and instance.
void CharacterAnimationController::StartRun(CharacterInstance& character, bool withIntro) {
  SetCharacter(&character);
  Reset(withIntro);
}

void CharacterAnimationController::SetCharacter(CharacterInstance* character) {
  constexpr auto handler = &CharacterAnimationController::OnPostStateChangeEvent;
  // The former hero's machine is left before the pointer changes. Otherwise it would go on calling
  // this handler, which reads the layers of the new hero. Null just lets go of the old one.
  if (characterInstance)
    characterInstance->animationStateMachine->Callbacks.OnPostStateChangeEvent.Remove(this, handler);
  characterInstance = character;
  mainCharacterAnimationController = character ? character->mainCharacterAnimationController.get() : nullptr;
  if (character) character->animationStateMachine->Callbacks.OnPostStateChangeEvent.Add(this, handler);
}

void CharacterAnimationController::Reset(bool withIntro) {
  mainCharacterAnimationController->SetASMSpeed(1);
  // He lands now, however long the run took to load: the end of that clip sets him off.
  if (withIntro) return mainCharacterAnimationController->SetCustomTrigger("RunBegins");
  // Without an intro no clip will set him off, so he is reset and started at once.
  characterInstance->Reset();
  SetAnimationAction(CharacterAction::Start);
}

void CharacterAnimationController::OnPostStateChangeEvent(int layerIndex, int, int) {
  constexpr float kSlow = 12, kFast = 36;
  auto changesLane = [](const AnimationStateMachine::State* state) {
    return state && state->AttributeMask >> int(CharacterAttribute::ChangingLane) & 1;
  };
  // States are read from the base layer alone, and changes on other layers are ignored below.
  AnimationStateMachine::Layer& layer = characterInstance->animationStateMachine->Layers.front();
  if (layerIndex != 0 || !changesLane(layer.CurrentState)) return;
  // At speed 24 haste is (24 - 12) / (36 - 12) = 0.5, which gives a clip speed of 0.95 with the
  // default limits of 0.8 and 1.1. The clamp keeps slower or faster runs at those limits.
  const float haste = engine::Clamp01((characterPathKinematics->RunningSpeed - kSlow) / (kFast - kSlow));
  layer.CurrentState->Speed = engine::Lerp(MinLaneChangeSpeed, MaxLaneChangeSpeed, haste);
  // If the former lane change was 0.3 through, the new one begins at 0.7, so that he covers only
  // the way he had already gone.
  if (changesLane(layer.PreviousState))
    layer.CurrentNormalizedTime = 1 - layer.PreviousNormalizedTime;  // he turns back
}

void CharacterAnimationController::HideAllProps() {
  // A run can end when no hero is set, hence the check.
  if (mainCharacterAnimationController) mainCharacterAnimationController->CharacterAddonsController->Reset();
}

void CharacterAnimationController::SetAnimationAction(CharacterAction action) {
  mainCharacterAnimationController->SetAnimationAction(action);
}

void CharacterAnimationController::OnLaneChange(int lane) { mainCharacterAnimationController->SetLaneIndex(lane); }

void CharacterAnimationController::OnPortalStart() {
  SetAnimationAction(CharacterAction::Portal);
  HideAllProps();
}

void CharacterAnimationController::OnUpdate() {
  // The flag is renewed at each call from the kinematics, so leaving the ground needs no event of
  // its own.
  mainCharacterAnimationController->SetAnimationInAir(!characterPathKinematics->IsNearGround);
}

// The action says that he is hit, and the hit action says how. Both are needed to choose the clip.
void CharacterAnimationController::Hit(HitAction action) {
  mainCharacterAnimationController->SetAnimationAction(CharacterAction::Hit);
  mainCharacterAnimationController->SetAnimationHitAction(action);
}

void CharacterAnimationController::OnCrash() {
  // The cases that return skip the camera shake at the end, while those that break go on to it.
  switch (characterPathKinematics->CurrentCrashMode) {
    case CrashMode::Left:
      return Hit(HitAction::CrashLeft);
    case CrashMode::Right:
      return Hit(HitAction::CrashRight);
    case CrashMode::Fall:
    case CrashMode::FallWater:
      return Hit(HitAction::FallDown);
    case CrashMode::WallSlam:
      return Hit(HitAction::WallSlam);
    case CrashMode::Small:
      Hit(HitAction::CrashSmall);
      break;
    case CrashMode::Large:
      Hit(HitAction::CrashLarge);
      break;
    case CrashMode::Normal:
      Hit(HitAction::Crash);
  }
  ShakeCamera(0.25f);
}

// He stumbles away from what he grazed.
void CharacterAnimationController::OnNearMissStart(CollideType type) {
  Hit(type == CollideType::ClipSideLeft    ? HitAction::Right
      : type == CollideType::ClipSideRight ? HitAction::Left
                                           : HitAction::Feet);
}

void CharacterAnimationController::OnHitFront() { Hit(HitAction::Front); }
void CharacterAnimationController::OnSideHitLeft() { Hit(HitAction::Left); }
void CharacterAnimationController::OnSideHitRight() { Hit(HitAction::Right); }

void CharacterAnimationController::OnWobbleStart(bool shakeCamera) {
  mainCharacterAnimationController->SetAnimationWobble(true);
  // This shake is weaker than the 0.25 of a crash, and the caller can leave it out.
  if (shakeCamera) ShakeCamera(0.1f);
}

void CharacterAnimationController::OnWobbleEnd() { mainCharacterAnimationController->SetAnimationWobble(false); }

}  // namespace game
