// The hero's set pieces: rooftops, super jumps, cranes, ropes, kites, snowballs, charges, walls.
#include "engine/drawing/camera.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "progression/missions/runner_task_data_manager.h"
#include "publisher/runner_report_record_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/snowball_controller.h"
#include "runner/character/superpowers/superpower_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/track/obstacles/collidable_object.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "runner/track/triggers/kite_controller.h"
#include "sequencing/plover_sequence.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

namespace {

constexpr float kFallsFor = 0.25f;      // seconds at the end of a super jump
constexpr float kLeavesCraneAt = 7.5f;  // upwards
constexpr float kRopePull = -0.2f;      // down, in each frame
constexpr float kKiteHeight = 10;
constexpr float kSnowballSpeedup = 10, kSnowballSpeedupTime = 1;
constexpr float kSprintSlowest = 26, kSprintFastest = 80;  // of a sprint in a fever
constexpr float kBeforeEnemy = 1;                          // where that sprint ends

void CountGoal(GoalType goal) { Main::Instance().runnerTaskDataManager->TryToUpdateGoal(goal, 1); }

}  // namespace

void CharacterPathKinematics::ResetSetPieces() {
  if (IsSliding) ResetSliding();
  if (kite_.animating) ResetKiting();
  if (InSnowball) ResetSnowball();
  ResetWallRun();
}

// What is under way ends before the next one begins: ending later, it would take that one's view and state away.
void CharacterPathKinematics::MakeWayForSetPiece() {
  if (runnerController->InSuperpower) runnerController->EndSuperpower();
  ResetSetPieces();
}

// The next track begins on the road, wherever he was on the last one.
void CharacterPathKinematics::EndSetPieces() {
  if (kite_.animating || InSnowball) Camera().SetCameraMode(CameraFollowMode::Normal);  // else their clips' end does it
  ResetSetPieces();
  ResetJump(true);
  ResetIncreasedSpeed();
  ResetOverridenFOV();
  BlockMoveQueue = false;
  CanJump = true;
  WorldSpacePosition.y = PreviousWorldSpacePosition.y = RooftopHeight = 0;
  if (TransitionUpTime < 0 && TransitionDownTime < 0) return;
  TransitionUpTime = -1;
  TransitionDownTime = 0;  // the way up ends like the way down
  OnTransitionDownEnd();
}

// --- onto the rooftops and down; the heights on the way are those of UpdateHeight ---

void CharacterPathKinematics::AddRooftopTransition(bool intro, Vec3 end) {
  TransitionEndPosition = end;
  if (AnimateJump || AnimateSuperJump) ResetJump(true);
  if (kite_.animating) ResetKiting();  // he was saved with one
  CurrentLanePosition.y = 0;
  if (intro) {
    TransitionUpTime = 0;
    CurrentLane = 1;
    LaneOffsetProgress = 1;
    UpdateChangeLaneMesh();
    CurrentLanePosition.x = 0;
    Camera().CameraOverridenY = end.y;
    ++RunnerReportRecordManager::Instance().EnterRoofCnt;
  } else {
    TransitionDownTime = 0;
    TransitionStartPosition = WorldSpacePosition;
    ++RunnerReportRecordManager::Instance().ExitRoofCnt;
  }
  Play(intro ? CharacterAction::RooftopIn : CharacterAction::RooftopOut);
  mainCharacterAnimationController->OnUpdate(0.001f);  // seen in this frame
}

void CharacterPathKinematics::OnTransitionStart() { mainCharacterAnimationController->SetAnimationInTransition(true); }

void CharacterPathKinematics::OnTransitionUpEnd() {
  if (TransitionUpTime < 0) return;
  Camera().CameraOverridenY.reset();
  const Vec3 body = runnerController->characterController->BodyJoint->Position();
  WorldSpacePosition = PreviousWorldSpacePosition = {body.x, TransitionEndPosition.y, body.z};
  CurrentLanePosition.z = body.z;
  TransitionUpTime = -1;
  TransitionEndPosition = Vec3(0);
  runnerController->EndRooftopTransition(true, WorldSpacePosition);
  mainCharacterAnimationController->SetAnimationInTransition(false);
  RooftopHeight = WorldSpacePosition.y;
}

void CharacterPathKinematics::OnCustomTransitionUpEnd(float height) {
  WorldSpacePosition.y = CurrentLanePosition.y = height;
  CurrentLanePosition.z = WorldSpacePosition.z;
  runnerController->EndRooftopTransition(true, WorldSpacePosition);
}

void CharacterPathKinematics::OnTransitionGroundTouch() { runnerController->OnRooftopTransitionGroundTouch(); }

void CharacterPathKinematics::OnTransitionDownEnd() {
  if (TransitionDownTime < 0) return;
  Camera().CameraOverridenY.reset();
  WorldSpacePosition.y = 0;
  CurrentLanePosition.z = WorldSpacePosition.z;
  PreviousWorldSpacePosition = WorldSpacePosition;
  TransitionDownTime = -1;
  runnerController->EndRooftopTransition(false, WorldSpacePosition);
  mainCharacterAnimationController->SetAnimationInTransition(false);
  RooftopHeight = 0;
}

void CharacterPathKinematics::DisableAnimatedCamera() {
  if (!GameOver && TransitionDownTime < 0) Camera().SetNormalCameraAfterBlend(0.2f);
}

// --- super jumps ---

void CharacterPathKinematics::SuperJump(Vec3 start, const engine::Curve& heights, float distance, bool shockwaveOnLand,
                                        bool resetSpeedOnLand, bool animateCamera) {
  if (CurrentSpeed <= 0 || distance <= 0) return;  // he would never come down
  ResetJump(true);
  runnerController->pickUpsController->PauseShield(true);
  superJump_.progress = 0;
  superJump_.heights = heights;
  superJump_.distance = distance;
  superJump_.secondsLeft = distance / CurrentSpeed;
  superJump_.hasOwnCamera = animateCamera;
  if (animateCamera) {
    Camera().SetAnimatedCameraMode(superJump_.secondsLeft - 0.2f + 1, superJump_.secondsLeft + 1, true, true, true);
    Camera().SetAnimatedCameraStartBlend(0.25f);
    startSuperJumpPosY = WorldSpacePosition.y;
  }
  AirPosition = WorldSpacePosition.y = superJump_.startHeight = start.y;
  WorldSpacePosition.z = start.z;
  AnimateSuperJump = true;
  if (shockwaveOnLand) SlammedDown = CanShockwave = true;
  ResetSpeedOnLanding = resetSpeedOnLand;
  Play(CharacterAction::SuperJump);
  mainCharacterAnimationController->SetJumpType(JumpType::Super);
  WasJumpTriggeredThisFrame = true;
  ++RunnerReportRecordManager::Instance().SuperJumpCnt;
}

void CharacterPathKinematics::AnticipateSuperJump() {
  if (!AnimateSuperJump && !IsSaveMeInProgress) Play(CharacterAction::LongJumpAnticipation);
}

void CharacterPathKinematics::CalculateSuperJumpPosition(float deltaTime) {
  if (deltaTime > 0 && superJump_.progress >= 1) {
    OnGroundHit();
    return ResetJump(true);
  }
  superJump_.progress = engine::Clamp01(superJump_.progress + CurrentSpeed * deltaTime / superJump_.distance);
  AirPosition = superJump_.startHeight + superJump_.heights.Evaluate(superJump_.progress);
  superJump_.secondsLeft -= deltaTime;
  if (superJump_.secondsLeft > kFallsFor) return;
  Play(CharacterAction::Fall);
  superJump_.secondsLeft = 999;  // once
}

void CharacterPathKinematics::OnLongJumpEnter() {
  runnerController->characterController->setSuperJumpWeaponEffect(true);
}

void CharacterPathKinematics::OnLongJumpMidAirThrow() {
  runnerController->characterController->SetSuperJumpEffectEnable(true);
  CountGoal(GoalType::PickupSuperJumps);
}

void CharacterPathKinematics::OnLongJumpMidAirBoom() {
  runnerController->SuperJumpBlast();
  runnerController->characterController->setSuperJumpWeaponEffect(false);
}

// --- cranes ---

void CharacterPathKinematics::StartSwing(engine::SceneObject& joint) {
  const bool begins = !IsSwinging;
  MakeWayForSetPiece();
  ResetJump(true);
  SwingTransform = joint;
  IsSwinging = BlockMoveQueue = true;
  WasJumpTriggeredThisFrame = true;  // a landing in this frame would end it
  Camera().SetAnimatedCameraMode(9.5f, 10);
  if (begins) Camera().SetAnimatedCameraStartBlend(0.25f);
  Play(CharacterAction::CraneJump);
  mainCharacterAnimationController->SetJumpType(JumpType::Crane);
}

void CharacterPathKinematics::CalculateSwingPosition() {
  if (SwingTransform) AirPosition = SwingTransform->Position().y;
}

void CharacterPathKinematics::ReleaseSwing() { BlockMoveQueue = false; }

void CharacterPathKinematics::EndSwing() {
  SwingTransform = nullptr;
  IsSwinging = false;
  WasJumpTriggeredThisFrame = AnimateCraneJump = true;
  JumpSpeed = kLeavesCraneAt;
}

void CharacterPathKinematics::OnEndCraneJump() { Camera().SetAnimatedCameraMode(0.5f, 1.066f, true, true, true); }

// --- ropes ---

void CharacterPathKinematics::StartSliding(float slidingFOV, float speedIncreaseDelay, float speedIncreaseAmount) {
  if (std::exchange(IsSliding, true)) return;
  OverrideFOV(slidingFOV);
  IncreaseSpeed(speedIncreaseAmount, speedIncreaseDelay, false);
  SuperSpeedTunnelEnabled = true;  // at once, whatever the delay
  Camera().EnableSuperspeedTunnel(true, false);
  mainCharacterAnimationController->SetAnimationOnRope(true);
  Play(CharacterAction::StartRoping);
  AdditionalFixedGroundGravity = kRopePull;
}

void CharacterPathKinematics::StopSliding() {
  if (!IsSliding) return;
  ResetSliding();
  CountGoal(GoalType::CrossRope);
  Play(CharacterAction::EndRoping);
}

void CharacterPathKinematics::ResetSliding() {
  IsSliding = false;
  ResetOverridenFOV();
  ResetIncreasedSpeed();
  AdditionalFixedGroundGravity = 0;
  mainCharacterAnimationController->SetAnimationOnRope(false);
}

// --- kites ---

void CharacterPathKinematics::StartKiting(float speedIncrease, float speedIncreaseDelay) {
  const float below = WorldSpacePosition.y >= RooftopHeight ? RooftopHeight : CurrentLanePosition.y;
  FCCharacterController& figure = *characterController;
  MakeWayForSetPiece();
  ResetJump(true);
  SeeFarFromKite(true);
  kite_.progress = 0;
  kite_.phase = KitingState::Ascending;
  AirPosition = kite_.takeOffHeight = kite_.fromHeight = below + 1;
  kite_.toHeight = below + 1 + kKiteHeight;
  kite_.animating = IsKiting = true;
  WasJumpTriggeredThisFrame = true;  // a landing in this frame would end it
  if (figure.AddonJoint) figure.AddonJoint->SetLocalRotation(engine::kNoRotation);
  runnerController->pickUpsController->PauseBoosts(true, false);
  runnerController->pickUpsController->PickupBoost(BoostType::Aerobat);
  if (figure.kiteController) figure.kiteController->EnableKite_Anim(true);
  IncreaseSpeed(speedIncrease, speedIncreaseDelay, true);
  runnerController->superpowerController->EnableTrail(false, TrailTypes::Intro);
  mainCharacterAnimationController->SetKiting(true);
  mainCharacterAnimationController->SetAnimationInKiting(true);
  Camera().SetAnimatedCameraMode(20, 22, true, false, false);
  Camera().EnableWindEffect(true);
  CurrentRunnerState = MotionState::Kiting;
}

// Twice as far, once: a second kite may follow before the first one ends.
void CharacterPathKinematics::SeeFarFromKite(bool far) {
  const bool sees = kite_.phase == KitingState::Ascending || kite_.phase == KitingState::Kiting;
  if (far != sees) Camera().camera->farClip *= far ? 2 : 0.5f;
}

void CharacterPathKinematics::CalculateKitingPosition(float deltaTime) {
  kite_.progress = engine::Clamp01(kite_.progress + CurrentSpeed * deltaTime * KiteHeightChangeSpeed);
  AirPosition = engine::Lerp(kite_.fromHeight, kite_.toHeight, KiteAscendingCurve.Evaluate(kite_.progress));
  if (kite_.progress < 1) return;
  kite_.progress = 0;
  kite_.fromHeight = AirPosition;
  kite_.phase = kite_.phase == KitingState::Ascending ? KitingState::Kiting : KitingState::None;
}

void CharacterPathKinematics::StopKiting() {
  if (CurrentRunnerState != MotionState::Kiting) return;
  const bool flies = IsKiting;  // he may have bumped into the ground
  LeaveKite();
  kite_.fromHeight = WorldSpacePosition.y;
  kite_.toHeight = kite_.takeOffHeight;
  kite_.progress = 0;
  if (flies) kite_.phase = KitingState::Descending;
  mainCharacterAnimationController->SetKiting(false);
  runnerController->runnerInputController->EnableInput(true);
}

void CharacterPathKinematics::LeaveKite() {
  SeeFarFromKite(false);
  IsKiting = false;
  kite_.phase = KitingState::None;
  runnerController->pickUpsController->PauseBoosts(false, true);
  ResetIncreasedSpeed();
  Camera().EnableWindEffect(false);
  CurrentRunnerState = MotionState::Running;
  mainCharacterAnimationController->characterAnimationEvents->StopLoopAudioEvent(BaseAnimationEvents::WindLoop);
}

void CharacterPathKinematics::OnKitingEnd() {
  if (IsKiting) return;  // a second kite cut the landing short
  if (!std::exchange(kite_.animating, false)) return;
  Camera().SetCameraMode(CameraFollowMode::Normal);
  mainCharacterAnimationController->SetAnimationInKiting(false);
  runnerController->superpowerController->EnableTrail(true, TrailTypes::Intro);
  CountGoal(GoalType::FlyUsingKite);
}

void CharacterPathKinematics::OnKiteReleased() {
  if (!IsKiting && characterController->kiteController) characterController->kiteController->EnableKite(false);
}

void CharacterPathKinematics::ResetKiting() {
  LeaveKite();
  kite_.Reset();
  mainCharacterAnimationController->SetAnimationInKiting(false);
  runnerController->superpowerController->EnableTrail(true, TrailTypes::Intro);
  OnKiteReleased();
}

// --- snowballs ---

void CharacterPathKinematics::StartSnowball(float duration) {
  if (InSnowball) return;
  MakeWayForSetPiece();
  ResetJump(true);
  if (auto& ball = characterController->snowballController) ball->StartSnowball(duration, *runnerController);
  characterController->EnableRenderers(false);
  InSnowball = true;
  CountGoal(GoalType::PickupSnowball);
  runnerController->pickUpsController->PauseBoosts(true, false);
  mainCharacterAnimationController->SetAnimationInSnowball(true);
  Play(CharacterAction::StartSnowball);
  Camera().SetAnimatedCameraMode(duration, duration + 2);
  CurrentRunnerState = MotionState::Snowballing;
  snowball_.secondsLeft = duration;
}

void CharacterPathKinematics::CalculateSnowballParameters(float deltaTime) {
  if (snowball_.secondsLeft > 0) {
    if (auto& ball = characterController->snowballController) ball->OnUpdate(deltaTime, snowball_.secondsLeft);
    snowball_.secondsLeft -= deltaTime;
  } else if (!snowball_.exploding) {
    ExplodeSnowball();
  }
  if (!IncreasedSpeed) return;
  if (snowball_.speedupLeft > 0)
    snowball_.speedupLeft -= deltaTime;
  else
    ResetIncreasedSpeed();
}

void CharacterPathKinematics::SnowballSpeedup() {
  snowball_.speedupLeft = kSnowballSpeedupTime;
  if (!IncreasedSpeed) IncreaseSpeed(kSnowballSpeedup, 0, true);
}

void CharacterPathKinematics::ExplodeSnowball() {
  snowball_.exploding = true;
  characterController->EnableRenderers(true);
  mainCharacterAnimationController->SetAnimationInSnowball(false);
  Play(CharacterAction::EndSnowball);
  if (auto& ball = characterController->snowballController) ball->SnowballExplode();
  ResetIncreasedSpeed();
  runnerController->SuperpowerBlast();
}

void CharacterPathKinematics::OnSnowballEnd() {
  DisableAnimatedCamera();
  ResetSnowball();
}

void CharacterPathKinematics::ResetSnowball() {
  if (!snowball_.exploding) characterController->EnableRenderers(true);  // it ends before its time
  InSnowball = false;
  snowball_.Reset();
  if (auto& ball = characterController->snowballController) ball->EndSnowball();
  mainCharacterAnimationController->SetAnimationInSnowball(false);
  runnerController->pickUpsController->PauseBoosts(false, true);
  ResetIncreasedSpeed();
  CurrentRunnerState = MotionState::Running;
}

// --- charges ---

void CharacterPathKinematics::StartCharging(float fov, float speedIncrease) {
  IncreaseSpeed(speedIncrease, 0, true);
  OverrideFOV(fov);
}

void CharacterPathKinematics::StopCharging() {
  ResetOverridenFOV();
  ResetIncreasedSpeed();
}

void CharacterPathKinematics::StartCheckpointCharge(float fov, float speedIncrease) {
  StartCharging(fov, speedIncrease);
  if (runnerController->InSuperpower) return;
  ListenForBrokenCharge(true);
  mainCharacterAnimationController->SetFightAction(ChargeAction());
}

void CharacterPathKinematics::TryToReenterCharge() {
  mainCharacterAnimationController->SetFightActionWithoutFight(ChargeAction());
}

void CharacterPathKinematics::ListenForBrokenCharge(bool on) {
  if (!mainCharacterAnimationController) return;  // the run is over
  auto& broken = mainCharacterAnimationController->characterAnimationEvents->OnCheckpointChargeBroken;
  broken.Remove(this, &CharacterPathKinematics::TryToReenterCharge);
  if (on) broken.Add(this, &CharacterPathKinematics::TryToReenterCharge);
}

FightAction CharacterPathKinematics::ChargeAction() const {
  const auto& hit = characterController->CheckpointHit;
  return hit && hit->Playing() ? FightAction::CheckpointChargeLoop : FightAction::CheckpointCharge;
}

void CharacterPathKinematics::TriggerImpactAnimation() {
  runnerController->runnerInputController->EnableInput(false);
  ListenForBrokenCharge(false);
  if (!runnerController->InSuperpower && !IsInTheAir())
    mainCharacterAnimationController->SetFightAction(FightAction::CheckpointImpact);
}

void CharacterPathKinematics::EndCheckpointCharge() {
  StopCharging();
  ListenForBrokenCharge(false);
}

void CharacterPathKinematics::StartSnowpileCharge(float fov, float speedIncrease) {
  if (!InSnowball) StartCharging(fov, speedIncrease);
}

void CharacterPathKinematics::EndSnowpileCharge() { StopCharging(); }
void CharacterPathKinematics::OverrideFOV(float fov) { Camera().EnableFOVOverride(true, fov, true, 0); }
void CharacterPathKinematics::ResetOverridenFOV() { Camera().EnableFOVOverride(false, 0, false, 0); }

// --- walls, and the sprints of a fever ---

void CharacterPathKinematics::UpdateWallRun() {
  if (std::exchange(descand, false)) CurrentLanePosition = {CurrentLanePosition.x, 0, WorldSpacePosition.z};
  if (!isOnWall) return;
  const float missing = std::abs(TargetY - WorldSpacePosition.y);
  AscandDone = AscandDone || missing <= 0.2f;
  if (AscandDone) {  // in each step: the landing of the jump that took him here would make the road his floor again
    WorldSpacePosition.y = CurrentLanePosition.y = TargetY;
    return;
  }
  const float delta = engine::Time::Delta(), height = Camera().GetHeight();
  Camera().ResetHeight(
      engine::Lerp(height, TargetCameraHeight, engine::Clamp01(std::abs(TargetCameraHeight - height) * delta)));
  WorldSpacePosition.y = engine::Lerp(WorldSpacePosition.y, TargetY, engine::Clamp01(missing * delta * RunningSpeed));
  CurrentLanePosition = {CurrentLanePosition.x, WorldSpacePosition.y, WorldSpacePosition.z};
}

void CharacterPathKinematics::ResetWallRun() {
  if (isOnWall && mainCharacterAnimationController) mainCharacterAnimationController->EndSideRun();
  isOnWall = canMoveToWall = false;
  TargetWallLane = -1;
}

bool CharacterPathKinematics::CanFeverSprint() const { return InFever && runnerController->SprintTarget; }

// Faster the farther the enemy is.
void CharacterPathKinematics::UpdateFeverSprint(float deltaTime) {
  const Vec3 enemy = runnerController->SprintTarget->Node().Position();
  const float distance = enemy.z - kBeforeEnemy - CurrentLanePosition.z;
  const float speed = std::clamp(kSprintSlowest * distance / LaneWidth, kSprintSlowest, kSprintFastest);
  Vec3 way = enemy - WorldSpacePosition;
  way.y = 0;
  way = engine::Normalized(way);
  CurrentLanePosition += way * speed * deltaTime;
  WorldspaceRotation = engine::LookRotation(way);
}

}  // namespace game
