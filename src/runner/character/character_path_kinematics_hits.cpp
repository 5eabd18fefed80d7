// What contacts do to the hero: nothing, a wobble, a hit that costs health, the end of the run.
#include "engine/system.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera_follow_player.h"
#include "runner/core/collision_controller.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_physics_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/effects/camera_shake_controller.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/track/collidable_object.h"
#include "runner/track/runner_attribute_mgr.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;
using Types = CollidableTypes;

static void ShakeCamera(float intensity) {
  if (auto& shake = Main::Instance().cameraFollowPlayer->cameraShakeController)
    shake->Shake(intensity, 0.5f, 0, true, true, true);
}

namespace {
constexpr float kWobbleTimeout = 1.5f;                     // seconds after the last side contact
constexpr float kProtection = 1;                           // seconds after a hit
constexpr float kSmallObstacleHeight = 1;                  // he falls over it
constexpr float kWobbleShakes = 0.1f, kHitShakes = 0.25f;  // the camera, in units
constexpr float kMinClip = 0.1f, kMinStep = 0.2f;
}  // namespace

bool CharacterPathKinematics::OnCollideCallback(CollidableObject& object, engine::BoxCollider*, engine::Hit& hit, Vec3,
                                                Vec3, CollideDelegateType type) {
  if (type == CollideDelegateType::Resolve) return true;
  HitNormal = hit.normal;
  if (type == CollideDelegateType::ClosestContact) {
    if (std::abs(hit.normal.y) < 0.1f) runnerController->runnerPhysicsController->RemovePostUpdatePlacable(object);
    return true;
  }
  const bool slides = object.CollidableType == Types::Slide || object.MutiableType == Types::Slide;
  if (!IsDucking || !IsNearGround || !slides) return true;
  if (hit.normal.y < 0.9f) {
    CollisionInDuck = true;
    if (std::find(SlideUnderObstacles.begin(), SlideUnderObstacles.end(), object.Id()) == SlideUnderObstacles.end())
      SlideUnderObstacles.push_back(object.Id());
  }
  return false;
}

bool CharacterPathKinematics::Collide(Vec3 previous, Vec3 movement, float deltaTime) {
  CollisionController::Move move;
  move.position = WorldSpacePosition;
  move.targetPosition = {TargetLanePosition.x, WorldSpacePosition.y, WorldSpacePosition.z};
  move.previousPosition = move.triggerCenterPosition = move.lastSafePosition = previous;
  move.onGround = IsOnGround;
  move.isOnRamp = IsOnRamp;
  CollideType type = collisionController->Collide(runnerController->NearObstacles, move,
                                                  {this, &CharacterPathKinematics::OnCollideCallback});
  WorldSpacePosition = move.position;
  IsOnRamp = move.isOnRamp;
  if (deltaTime > 0) IsOnGround = move.onGround;
  if ((type == CollideType::None && !IsOnGround) || GameOver) return true;

  const bool clips = type >= CollideType::ClipUp;
  if (type == CollideType::ClipSideStep && std::abs(move.offset.y) < kMinStep) type = CollideType::None;
  if (clips && glm::length(move.offset) <= kMinClip) type = CollideType::None;
  bool crash = false;
  switch (type) {
    case CollideType::Side:
      if (ChangingLane && ChangeLaneHitIndex != ChangeLaneIndex) {
        ChangeLaneHitIndex = ChangeLaneIndex;
        ReverseChangeLane();
      }
      crash = DetermineWobble(movement.x > 0);
      if (!crash) IsDucking = false;
      break;
    case CollideType::Front:
      CurrentCrashMode = GetCrashMode(collisionController->LastCollidableObjectHit.Get());
      crash = true;
      break;
    case CollideType::SlideSide:
      SetLaneOffset(1);
      break;
    case CollideType::ClipSideLeft:
    case CollideType::ClipSideRight:
    case CollideType::ClipSideStep:
      crash = DetermineWobble(true);
      if (!crash && ChangingLane && type != CollideType::ClipSideStep) SetLaneOffset(1);
      break;
    default:
      break;
  }
  std::erase(JumpOverObjects, collisionController->LastCollidableObjectHit);
  if (crash) HandleCharacterHit(move.lastSafePosition, true, 1);
  return true;
}

CrashMode CharacterPathKinematics::GetCrashMode(CollidableObject* object) {
  if (!object) return CrashMode::Normal;
  if (object->CollidableType == Types::Projectile || object->CollidableType == Types::Moving) return CrashMode::Large;
  return object->ObstacleSize.y <= kSmallObstacleHeight ? CrashMode::Small : CrashMode::Normal;
}

// True when he was wobbling already.
bool CharacterPathKinematics::DetermineWobble(bool right) {
  WobbleTime = 0;
  if (!std::exchange(IsInWobble, true)) {
    if (mainCharacterAnimationController) mainCharacterAnimationController->SetAnimationWobble(true);
    ShakeCamera(kWobbleShakes);
    return false;
  }
  if (GodMode) return false;
  runnerController->runnerStateData->FinishType = "clip";
  CurrentCrashMode = right ? CrashMode::Right : CrashMode::Left;
  return true;
}

void CharacterPathKinematics::UpdateWobbleAnimation() {
  if (IsInWobble && (WobbleTime += GameTime::DeltaTime()) >= kWobbleTimeout) ResetWobble();
}

void CharacterPathKinematics::ResetWobble() {
  WobbleTime = 0;
  IsInWobble = false;
  if (mainCharacterAnimationController) mainCharacterAnimationController->SetAnimationWobble(false);
}

void CharacterPathKinematics::HandleCharacterHit(Vec3 lastSafePosition, bool clearsObstacles, int attack) {
  if (GodMode || GameOver) return;
  RunnerAttributeMgr& attributes = *Main::Instance().runnerAttributeMgr;
  attributes.RunningBeHit(-attack);
  if (runnerController->runnerUiController)
    runnerController->runnerUiController->SetHpBarProgress(attributes.InGameHp());
  engine::System::Vibrate();
  if (attack >= 0) ++runnerController->runnerStateData->BeHurtCnt;
  if (attributes.InGameHp() <= 0) {
    WorldSpacePosition = lastSafePosition + HitNormal * 0.1f;
    OnCrashStart();
    return;
  }
  if (clearsObstacles) runnerController->ClearObstaclesDisHit(RunningSpeed);
  ShakeCamera(kHitShakes);
  if (mainCharacterAnimationController) mainCharacterAnimationController->OnHitFront(kProtection);
  GodMode = true;
  GodTimer = kProtection;
}

void CharacterPathKinematics::OnCrashStart() {
  if (GodMode || IsSaveMeInProgress) return;
  RunnerStateData& data = *runnerController->runnerStateData;
  if (auto& hit = collisionController->LastCollidableObjectHit) data.CrashedObstacleId = hit->Name();
  data.SpeedAtCrash = RunningSpeed;
  if (data.FinishType != "clip") data.FinishType = "crash";
  OnGameOver(OnFxCrashStarted, false);
}

void CharacterPathKinematics::FallDown(CrashMode mode) {
  CurrentCrashMode = mode;
  OnGameOver(OnFxFallStarted, false);
}

void CharacterPathKinematics::OnGameOver(engine::Event<>& started, bool) {
  GameOver = true;
  ResetJump(true);
  ResetWobble();
  SetAllowedInputFilter(0);
  CurrentLanePosition.z = WorldSpacePosition.z;
  runnerController->OnCrash();
  started();
}

void CharacterPathKinematics::OnCrashEnd() { runnerController->runnerStateData->CrashEnded = true; }

void CharacterPathKinematics::OnFallEnd() {
  runnerController->runnerStateData->FinishType = "fall";
  OnCrashEnd();
}

void CharacterPathKinematics::OnSaveMe(Vec3 position, CrashMode mode) {
  Reset(position, false, true);
  IsSaveMeInProgress = true;
  CanMoveInSaveMe = RooftopHeight == 0;
  CanMove = CanMoveInSaveMe;
  Play(mode == CrashMode::Large ? CharacterAction::SaveMeLarge : CharacterAction::SaveMe);
}

void CharacterPathKinematics::OnSaveMeWithKite(Vec3) {}
void CharacterPathKinematics::TriggerEndOfSpecialEvent(bool) {}

void CharacterPathKinematics::OnSaveMeEnd() {
  IsSaveMeInProgress = false;
  if (!CanMoveInSaveMe) Reset(WorldSpacePosition, false, true);
}

}  // namespace game
