#include "runner/character/set_pieces/snowball_ride.h"

#include "data/enums.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/snowball_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"

namespace game {

static constexpr float kPush = 10, kPushTime = 1;
// Seconds from its burst on. A clip tells the end earlier, unless he takes a sprint or a weapon in the frame of the
// burst.
static constexpr float kLongestEnd = 1;

void SnowballRide::Begin(float duration) {
  if (Active()) return;
  CarryOff();
  exploding_ = false;
  secondsLeft_ = duration;
  pushLeft_ = 0;
  Hero().CurrentRunnerState = MotionState::Snowballing;
  if (auto& ball = Figure().snowballController) ball->StartSnowball(duration, Run());
  Figure().EnableRenderers(false);
  CountGoal(GoalType::PickupSnowball);
  Boosts().PauseWhile(boostsWait_);
  Animation().SetAnimationInSnowball(true);
  Play(CharacterAction::StartSnowball);
  Camera().SetAnimatedCameraMode(duration, duration + 2);
}

void SnowballRide::Step(float deltaTime) {
  if (secondsLeft_ > 0) {
    if (auto& ball = Figure().snowballController) ball->OnUpdate(deltaTime, secondsLeft_);
  } else {
    Explode();
    if (secondsLeft_ < -kLongestEnd) return Leave();
  }
  secondsLeft_ -= deltaTime;
  if (!Hero().IsSpeedIncreased()) return;
  if (pushLeft_ > 0)
    pushLeft_ -= deltaTime;
  else
    Hero().ResetIncreasedSpeed();
}

void SnowballRide::Push() {
  pushLeft_ = kPushTime;
  if (!Hero().IsSpeedIncreased()) Hero().IncreaseSpeed(kPush, 0, true);
}

void SnowballRide::Explode() {
  if (!Active() || std::exchange(exploding_, true)) return;
  Figure().EnableRenderers(true);
  Animation().SetAnimationInSnowball(false);
  Play(CharacterAction::EndSnowball);
  if (auto& ball = Figure().snowballController) ball->SnowballExplode();
  Hero().ResetIncreasedSpeed();
  Run().SuperpowerBlast();
}

void SnowballRide::OnSnowballEnd() {
  if (!Active()) return;
  Hero().DisableAnimatedCamera();
  Leave();
}

void SnowballRide::End() {
  if (!exploding_) Figure().EnableRenderers(true);  // it ends before its time
  if (auto& ball = Figure().snowballController) ball->EndSnowball();
  Animation().SetAnimationInSnowball(false);
  boostsWait_.Release();
  Hero().ResetIncreasedSpeed();
  Hero().CurrentRunnerState = MotionState::Running;
}

}  // namespace game
