// How fast the hero runs, his jumps and slides, and what he stands on.
#include "engine/objects/time.h"
#include "progression/missions/runner_task_data_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/set_pieces/set_pieces.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/collision/collision_controller.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/rz_game_manager.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/stage_data.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/track/obstacles/collidable_object.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/main.h"

namespace game {

using engine::Lerp;
using engine::Vec3;

namespace {
constexpr float kFall = -20;          // acceleration off the edge of something
constexpr float kSlamDownSpeed = 5;   // at least
constexpr float kNearGround = 0.25f;  // he may jump again
constexpr float kDuckTimeout = 0.3f;  // seconds between slides
}  // namespace

// --- speed ---

float CharacterPathKinematics::GetRunningSpeed(float deltaTime) {
  if (!levelBlockBehaviour || !levelBlockBehaviour->stageData || BossQTETime) return 0;
  const float speed = float(levelBlockBehaviour->stageData->PlayerSpeed);
  const float previous = std::exchange(PreviousStageDataRunningSpeed, speed);
  if (previous != -1 && previous < speed && !LerpEventEnd && runnerController->runnerUiController)
    runnerController->runnerUiController->PlayNandutishengUIEF();
  if (LerpEventEnd) {
    LerpAmountEventEnd += speed / 12 * LerpSpeedEventEnd * engine::Time::Delta();
    return Lerp(speed, 0.0f, LerpAmountEventEnd);
  }
  if (InSuperPowerIntro) return speed * 0.1f;
  if (IsSuperPowerDoubleSpeed) return speed * 2;
  return TransitionUpTime() < 0 ? GetIncreasedSpeed(speed, deltaTime) : pieces_->rooftops.Speed(RunningSpeed);
}

void CharacterPathKinematics::IncreaseSpeed(float amount, float delay, bool enableTunnel) {
  IncreasedSpeed = true;
  SpeedIncrease = amount;
  SpeedIncreaseDelay = delay;
  ShouldEnableSuperSpeedTunnel = enableTunnel;
}

float CharacterPathKinematics::GetIncreasedSpeed(float speed, float deltaTime) {
  if (!IncreasedSpeed) return speed;
  if (SpeedIncreaseDelay > 0) {
    SpeedIncreaseDelay -= deltaTime;
    return speed;
  }
  if (std::exchange(ShouldEnableSuperSpeedTunnel, false)) ShowSpeedTunnel();
  return speed + SpeedIncrease;
}

void CharacterPathKinematics::ShowSpeedTunnel() {
  if (!std::exchange(SuperSpeedTunnelEnabled, true)) Camera().EnableSuperspeedTunnel(true, false);
}

void CharacterPathKinematics::ResetIncreasedSpeed() {
  IncreasedSpeed = false;
  SpeedIncrease = SpeedIncreaseDelay = 0;
  if (std::exchange(SuperSpeedTunnelEnabled, false)) Camera().EnableSuperspeedTunnel(false, false);
}

void CharacterPathKinematics::LerpSpeedOfCharacterToPause(float rate) {
  LerpEventEnd = true;
  LerpSpeedEventEnd = rate;
}

// --- jumps ---

bool CharacterPathKinematics::IsInTheAir() const {
  return AnimateJump || AnimateSuperJump || AnimateCraneJump || IsSwinging() || IsKiting() || TransitionDownTime() >= 0;
}

void CharacterPathKinematics::ResetGravityAndInitialSpeed() {
  const bool level = Main::Instance().RZGameMgr->IsLevelRunnerType();
  const float height = level ? JumpHeight : JetbikeJumpHeight, time = level ? JumpTime : JetbikeJumpTime;
  InitialJumpSpeed = 2 * height / time;
  Gravity = -InitialJumpSpeed / time;
}

void CharacterPathKinematics::HandleUp() {
  if (CurrentRunnerState == MotionState::Snowballing) return pieces_->snowball.Push();
  if (CurrentRunnerState == MotionState::Kiting) return;
  if (!IsNearGround || (IsInTheAir() && !ChangingLane)) {
    MoveQueue = MoveActions::Up;
    return;
  }
  Jump();
  OnActionUp();
}

void CharacterPathKinematics::Jump() {
  pieces_->Land();
  AnimateJump = WasJumpTriggeredThisFrame = true;
  AirPosition = WorldSpacePosition.y;
  JumpSpeed = InitialJumpSpeed;
  Play(CharacterAction::Jump);
  mainCharacterAnimationController->SetJumpType(JumpType::Normal);
}

void CharacterPathKinematics::CalculateJumpPosition(float deltaTime) {
  AirPosition += (JumpSpeed + Gravity * deltaTime * 0.5f) * deltaTime;
  JumpSpeed += Gravity * deltaTime;
  if (deltaTime > 0 && AirPosition <= 0) EndFlight();
}

void CharacterPathKinematics::EndFlight() {
  OnGroundHit();
  ResetJump(true);
}

void CharacterPathKinematics::SlamDown() {
  SlammedDown = true;
  JumpSpeed = std::min(JumpSpeed, -kSlamDownSpeed);
  CanShockwave = !IsNearGround;
}

void CharacterPathKinematics::OnGroundHit() {
  if (SlammedDown && !FallenDown && CanShockwave)
    runnerController->Shockwave(AnimateSuperJump, AnimateSuperJump && pieces_->superJump.HasOwnCamera());
}

void CharacterPathKinematics::ResetJump(bool resetSuperjump) {
  AnimateJump = AnimateCraneJump = SlammedDown = false;
  AirPosition = CurrentLanePosition.y = 0;
  if (resetSuperjump && std::exchange(AnimateSuperJump, false)) Play(CharacterAction::Fall);
  if (!AnimateSuperJump) pieces_->Land();
  ResetGravityAndInitialSpeed();
  if (mainCharacterAnimationController) mainCharacterAnimationController->SetJumpType(JumpType::Normal);
}

// --- slides ---

bool CharacterPathKinematics::CanDuck() const { return kDuckTimeout < GameTime::Time() - DuckStartTime; }

void CharacterPathKinematics::HandleDownAction() {
  if (!Allows(MoveActions::Down) || InSnowball()) return;
  const bool inTheAir = IsInTheAir();
  if (!inTheAir && !CanDuck()) {
    MoveQueue = MoveActions::Down;
    return;
  }
  OnActionDown();
  if (inTheAir && !CanSlamDown()) return;
  if (inTheAir || (!IsOnGround && !IsSliding())) SlamDown();
  if (!inTheAir) DuckStartTime = GameTime::Time();
  Play(CharacterAction::Duck);
}

void CharacterPathKinematics::ResetDuck() {
  DuckStartTime = -1000;
  IsDucking = CollisionInDuck = false;
}

void CharacterPathKinematics::OnDuckEnd() {
  IsDucking = false;
  if (!std::exchange(CollisionInDuck, false)) return;
  Main::Instance().runnerTaskDataManager->TryToUpdateGoal(GoalType::SlideUnderObstacles,
                                                          int(SlideUnderObstacles.size()));
  SlideUnderObstacles.clear();
}

// --- up, down, and what is in the way ---

void CharacterPathKinematics::UpdateMoveCollision(float deltaTime) {
  const bool changesLevel = pieces_->rooftops.Active();
  UpdateHeight(deltaTime);
  Vec3& position = WorldSpacePosition;
  const float wantedZ = position.z;
  Vec3 previous = PreviousWorldSpacePosition;
  const Vec3 movement = position - previous;
  const bool wasOnGround = IsOnGround;
  HitNormal = Vec3(0);
  if (!ChangingLane) previous.x = position.x;
  if (changesLevel || !IsCollisionEnabled())
    IsOnGround = false;
  else if (!Collide(previous, movement, deltaTime))
    return;

  if (!changesLevel) {
    TestRooftopFall();
    FindGround();
  }
  TryReportJumpOverAndClear();
  if (IsOnGround && !wasOnGround && !WasJumpTriggeredThisFrame) {
    OnGroundHit();
    ResetJump(!InSnowball());
    OnHitGround();
  }
  if (IsOnGround && !IsOnRamp) GravityAcceleration = 0;
  if (GodMode) position.z = wantedZ;
}

// Where he would be without anything in his way.
void CharacterPathKinematics::UpdateHeight(float deltaTime) {
  float& height = WorldSpacePosition.y;
  if (pieces_->rooftops.Active()) {
    pieces_->rooftops.UpdateHeight(deltaTime, height);
  } else if (IsInTheAir() || pieces_->kite.Sinks()) {
    height = AirPosition;
    TryCheckObstaclesForJumpOver();
    GravityAcceleration = 0;
  } else if (SuperPowerTime >= 0) {
    SuperPowerTime += deltaTime;
  } else if (!FallenDown) {
    height += pieces_->rope.Pull() + (deltaTime * kFall * 0.5f + GravityAcceleration) * deltaTime;
    GravityAcceleration += deltaTime * kFall;
  }
}

void CharacterPathKinematics::FindGround() {
  Vec3& position = WorldSpacePosition;
  if (position.y < CurrentLanePosition.y) {
    position.y = CurrentLanePosition.y;
    IsOnGround = true;
  }
  if (IsOnGround) {
    IsNearGround = true;
    GroundWorldSpacePosition = position;
    return;
  }
  Vec3 ground = CurrentLanePosition;
  CollidableObject* object = nullptr;
  collisionController->RaycastCollidableObjects(position + engine::kUp, -engine::kUp, 100, ground, object);
  GroundWorldSpacePosition = ground;
  IsNearGround = std::abs(position.y - ground.y) < kNearGround;
}

// --- what he jumps over ---

void CharacterPathKinematics::TryCheckObstaclesForJumpOver() {
  if (!ShouldCheckForJumpOver) return;
  collisionController->CollidableColliderCache.TryAddObstacleToSet(WorldSpacePosition, collisionController->BoxExtents,
                                                                   JumpOverObjects);
  if (!std::exchange(DidRemoveTakeOffObjects, true)) ObjectsJumpedFrom = JumpOverObjects;
}

// An obstacle counts once, in the first frame in which it is below him; not the one that he jumped from.
void CharacterPathKinematics::TryReportJumpOverAndClear() {
  if (JumpOverObjects.empty()) return;
  std::erase_if(JumpOverObjects, [&](auto& object) {
    return std::find(ObjectsJumpedFrom.begin(), ObjectsJumpedFrom.end(), object) != ObjectsJumpedFrom.end();
  });
  Main::Instance().runnerTaskDataManager->TryToUpdateGoal(GoalType::JumpObstacles, int(JumpOverObjects.size()));
  JumpOverObjects.clear();
  ObjectsJumpedFrom.clear();
  DidRemoveTakeOffObjects = false;
}

}  // namespace game
