#include "runner/character/character_animation_controller.h"

#include "engine/objects/world.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/effects/camera_shake_controller.h"
#include "shell/main.h"

namespace game {

CLASS(CharacterAnimationController);

static void ShakeCamera(float intensity) {
  if (auto& shake = Main::Instance().cameraFollowPlayer->cameraShakeController)
    shake->Shake(intensity, 0.5f, 0, true, true, true);
}

void CharacterAnimationController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("CharacterPathKinematics", characterPathKinematics);
}

void CharacterAnimationController::StartRun(CharacterInstance& character, bool withIntro) {
  SetCharacter(&character);
  Reset(withIntro);
}

void CharacterAnimationController::SetCharacter(CharacterInstance* character) {
  mainCharacterAnimationController = character ? character->mainCharacterAnimationController : nullptr;
}

void CharacterAnimationController::Reset(bool withIntro) { mainCharacterAnimationController->StartRun(withIntro); }

void CharacterAnimationController::OnUpdate() {
  mainCharacterAnimationController->SetAnimationInAir(!characterPathKinematics->IsNearGround);
}

void CharacterAnimationController::Hit(HitAction action) {
  mainCharacterAnimationController->SetAnimationAction(CharacterAction::Hit);
  mainCharacterAnimationController->SetAnimationHitAction(action);
}

void CharacterAnimationController::OnCrash() {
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

void CharacterAnimationController::OnHitFront() {
  Hit(HitAction::Front);
  mainCharacterAnimationController->OnHitFront(1);
}
void CharacterAnimationController::OnSideHitLeft() { Hit(HitAction::Left); }
void CharacterAnimationController::OnSideHitRight() { Hit(HitAction::Right); }

void CharacterAnimationController::OnWobbleStart(bool shakeCamera) {
  mainCharacterAnimationController->SetAnimationWobble(true);
  if (shakeCamera) ShakeCamera(0.1f);
}

void CharacterAnimationController::OnWobbleEnd() { mainCharacterAnimationController->SetAnimationWobble(false); }

}  // namespace game
