#include "runner/character/set_pieces/rooftop_passage.h"

#include "engine/objects/scene_object.h"
#include "publisher/runner_report_record_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"

namespace game {

using engine::Lerp;
using engine::Vec3;

void RooftopPassage::Begin(bool up, Vec3 end) {
  CharacterPathKinematics& hero = Hero();
  if (hero.AnimateJump || hero.AnimateSuperJump) hero.ResetJump(true);
  Enter();
  up_ = up;
  time_ = 0;
  startHeight_ = hero.WorldSpacePosition.y;
  end_ = end;
  Run().runnerInputController->DisableWhile(noSwipes_);
  Boosts().PauseWhile(boostsWait_);
  hero.CurrentLanePosition.y = 0;
  if (up) {
    hero.StandOnMiddleLane();
    Camera().CameraOverridenY = end.y;
    ++RunnerReportRecordManager::Instance().EnterRoofCnt;
  } else {
    ++RunnerReportRecordManager::Instance().ExitRoofCnt;
  }
  Play(up ? CharacterAction::RooftopIn : CharacterAction::RooftopOut);
  Animation().OnUpdate(0.001f);  // seen in this frame
}

void RooftopPassage::UpdateHeight(float deltaTime, float& height) {
  constexpr float kClimbStart = 1.3f, kClimbEnd = 1.45f, kClipClimbs = 8.4375f;
  constexpr float kDropStart = 1, kDropEnd = 1.5f, kClipDrops = 8.14f;
  time_ += deltaTime;
  if (up_) {
    if (time_ < kClimbStart) return;
    const float top = end_.y - kClipClimbs;
    height = top * engine::Clamp01((time_ - kClimbStart) / (kClimbEnd - kClimbStart));
  } else if (time_ >= kDropStart) {
    if (Camera().CameraOverridenY.value_or(1) > 0) {
      Camera().CameraOverridenY = 0;
      Camera().EnableFOVOverride(false, 0);
    }
    height = Lerp(startHeight_, kClipDrops, (time_ - kDropStart) * 5);
    if (time_ > kDropEnd) height = kClipDrops;
  }
}

float RooftopPassage::Speed(float runningSpeed) const {
  constexpr float kClimbSpeed = 12, kIn = 0.5f, kOut = 1.667f;  // seconds
  if (time_ <= kIn) return Lerp(kClimbSpeed, runningSpeed, 2 * time_);
  if (time_ >= kOut) return Lerp(runningSpeed, kClimbSpeed, 2 * (time_ - kOut));
  return kClimbSpeed;
}

void RooftopPassage::OnTransitionStart() { Animation().SetAnimationInTransition(true); }

void RooftopPassage::OnTransitionUpEnd() {
  if (TransitionUpTime() < 0) return;
  CharacterPathKinematics& hero = Hero();
  const Vec3 body = Run().characterController->BodyJoint->Position();
  hero.WorldSpacePosition = hero.PreviousWorldSpacePosition = {body.x, end_.y, body.z};
  hero.CurrentLanePosition.z = body.z;
  hero.RooftopHeight = end_.y;
  Leave();
  Run().EndRooftopTransition(true, hero.WorldSpacePosition);
}

void RooftopPassage::OnCustomTransitionUpEnd(float height) {
  CharacterPathKinematics& hero = Hero();
  hero.WorldSpacePosition.y = hero.CurrentLanePosition.y = height;
  hero.CurrentLanePosition.z = hero.WorldSpacePosition.z;
  Run().EndRooftopTransition(true, hero.WorldSpacePosition);
}

void RooftopPassage::OnTransitionGroundTouch() { Run().OnRooftopTransitionGroundTouch(); }

void RooftopPassage::OnTransitionDownEnd() {
  if (TransitionDownTime() >= 0) Finish();
}

void RooftopPassage::Finish() {
  CharacterPathKinematics& hero = Hero();
  hero.WorldSpacePosition.y = hero.RooftopHeight = 0;
  hero.CurrentLanePosition.z = hero.WorldSpacePosition.z;
  hero.PreviousWorldSpacePosition = hero.WorldSpacePosition;
  Leave();
  Run().EndRooftopTransition(false, hero.WorldSpacePosition);
}

void RooftopPassage::End() {
  noSwipes_.Release();
  boostsWait_.Release();
  Camera().CameraOverridenY.reset();
  Animation().SetAnimationInTransition(false);
}

}  // namespace game
