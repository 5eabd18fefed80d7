#include "runner/character/set_pieces/super_jump.h"

#include "publisher/runner_report_record_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"

namespace game {

static constexpr float kFallsFor = 0.25f;  // seconds at its end

void SuperJump::Begin(engine::Vec3 start, const engine::Curve& heights, float distance, const Leap& leap) {
  CharacterPathKinematics& hero = Hero();
  Enter();
  Boosts().PauseShield(true);
  heights_ = heights;
  distance_ = distance;
  progress_ = 0;
  secondsLeft_ = distance / hero.CurrentSpeed;
  resetsSpeed_ = leap.resetsSpeed;
  hasOwnCamera_ = leap.hasOwnCamera;
  if (hasOwnCamera_) {
    Camera().SetAnimatedCameraMode(secondsLeft_ - 0.2f + 1, secondsLeft_ + 1,
                                   {.lerpToNormalOnEnd = true, .clamped = true});
    Camera().SetAnimatedCameraStartBlend(0.25f);
    takeOffHeight_ = hero.WorldSpacePosition.y;
  }
  hero.AirPosition = hero.WorldSpacePosition.y = startHeight_ = start.y;
  hero.WorldSpacePosition.z = start.z;
  Play(CharacterAction::SuperJump);
  Animation().SetJumpType(JumpType::Super);
  ++RunnerReportRecordManager::Instance().SuperJumpCnt;
}

bool SuperJump::Fly(float deltaTime) {
  if (deltaTime > 0 && progress_ >= 1) return false;
  progress_ = engine::Clamp01(progress_ + Hero().CurrentSpeed * deltaTime / distance_);
  Hero().AirPosition = startHeight_ + heights_.Evaluate(progress_);
  const float before = std::exchange(secondsLeft_, secondsLeft_ - deltaTime);
  if (before > kFallsFor && secondsLeft_ <= kFallsFor) Play(CharacterAction::Fall);
  return true;
}

void SuperJump::End() {
  Run().characterController->setSuperJumpWeaponEffect(false);  // the clip that does it may have been cut short
  Boosts().PauseShield(false);
  if (resetsSpeed_) Hero().ResetIncreasedSpeed();
}

void SuperJump::OnLongJumpEnter() { Run().characterController->setSuperJumpWeaponEffect(true); }

void SuperJump::OnLongJumpMidAirThrow() {
  Run().characterController->SetSuperJumpEffectEnable(true);
  CountGoal(GoalType::PickupSuperJumps);
}

void SuperJump::OnLongJumpMidAirBoom() {
  Run().SuperJumpBlast();
  Run().characterController->setSuperJumpWeaponEffect(false);
}

}  // namespace game
