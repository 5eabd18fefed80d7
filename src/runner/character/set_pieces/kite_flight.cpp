#include "runner/character/set_pieces/kite_flight.h"

#include "data/enums.h"
#include "engine/drawing/camera.h"
#include "engine/objects/scene_object.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/superpowers/superpower_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "runner/track/triggers/kite_controller.h"

namespace game {

namespace {
constexpr float kHeight = 10;
constexpr float kSeesFarther = 2;
}  // namespace

void KiteFlight::Begin(float speedIncrease, float speedIncreaseDelay) {
  CharacterPathKinematics& hero = Hero();
  const float below = hero.WorldSpacePosition.y >= hero.RooftopHeight ? hero.RooftopHeight : hero.CurrentLanePosition.y;
  CarryOff();
  holds_ = flies_ = animating_ = true;
  phase_ = KitingState::Ascending;
  progress_ = 0;
  hero.AirPosition = takeOffHeight_ = fromHeight_ = below + 1;
  toHeight_ = below + 1 + kHeight;
  hero.WasJumpTriggeredThisFrame = true;  // a landing in this frame would end it
  hero.CurrentRunnerState = MotionState::Kiting;
  hero.IncreaseSpeed(speedIncrease, speedIncreaseDelay, true);
  Boosts().PauseWhile(boostsWait_);
  Boosts().PickupBoost(BoostType::Aerobat);
  FCCharacterController& figure = Figure();
  if (figure.AddonJoint) figure.AddonJoint->SetLocalRotation(engine::kNoRotation);
  if (figure.kiteController) figure.kiteController->EnableKite_Anim(true);
  Run().superpowerController->EnableTrail(false, TrailTypes::Intro);
  Animation().SetKiting(true);
  Animation().SetAnimationInKiting(true);
  Camera().camera->farClip *= kSeesFarther;
  Camera().SetAnimatedCameraMode(20, 22, {.clamped = false});
  Camera().EnableWindEffect(true);
}

void KiteFlight::Step(float deltaTime) {
  const CharacterPathKinematics& hero = Hero();
  letsGo_ = false;
  if (phase_ != KitingState::Ascending && phase_ != KitingState::Descending) return;
  progress_ = engine::Clamp01(progress_ + hero.CurrentSpeed * deltaTime * hero.KiteHeightChangeSpeed);
  Hero().AirPosition = engine::Lerp(fromHeight_, toHeight_, hero.KiteAscendingCurve.Evaluate(progress_));
  if (progress_ < 1) return;
  phase_ = phase_ == KitingState::Ascending ? KitingState::Kiting : KitingState::None;
  if (!animating_) Leave();
}

// Also when he bumps into something up there; the kite's end comes later, then.
void KiteFlight::Land() {
  flies_ = false;
  if (Sinks()) phase_ = KitingState::None;
  if (!animating_) Leave();
}

void KiteFlight::LetGo() {
  if (!holds_) return;
  const bool flew = flies_;
  Release();
  fromHeight_ = Hero().WorldSpacePosition.y;
  toHeight_ = takeOffHeight_;
  progress_ = 0;
  phase_ = flew ? KitingState::Descending : KitingState::None;
  Animation().SetKiting(false);
  letsGo_ = true;
  Run().runnerInputController->EnableInput(true);
}

void KiteFlight::Release() {
  holds_ = flies_ = false;
  Camera().camera->farClip /= kSeesFarther;
  Camera().EnableWindEffect(false);
  boostsWait_.Release();
  Hero().ResetIncreasedSpeed();
  Hero().CurrentRunnerState = MotionState::Running;
  Animation().characterAnimationEvents->StopLoopAudioEvent(BaseAnimationEvents::WindLoop);
}

void KiteFlight::OnKitingEnd() {
  if (flies_ || !animating_) return;
  Camera().SetCameraMode(CameraFollowMode::Normal);
  EndClips();
  if (!Sinks()) Leave();
}

void KiteFlight::EndClips() {
  animating_ = false;
  Animation().SetAnimationInKiting(false);
  Run().superpowerController->EnableTrail(true, TrailTypes::Intro);
  if (!holds_) CountGoal(GoalType::FlyUsingKite);
}

void KiteFlight::OnKiteReleased() {
  if (!flies_ && Figure().kiteController) Figure().kiteController->EnableKite(false);
}

void KiteFlight::End() {
  const bool cutShort = animating_;
  if (cutShort) EndClips();
  if (holds_) Release();
  if (cutShort) OnKiteReleased();
  letsGo_ = false;
  phase_ = KitingState::None;
}

}  // namespace game
