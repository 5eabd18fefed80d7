// How fast the hero runs, his jumps and slides, and what he stands on.
#include "engine/object.h"
#include "progression/missions/runner_task_data_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/collision_controller.h"
#include "runner/core/game_time.h"
#include "runner/core/level_block_behaviour.h"
#include "runner/core/runner_controller.h"
#include "runner/core/rz_game_manager.h"
#include "runner/core/stage_data.h"
#include "runner/track/collidable_object.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

namespace {
constexpr float kFall = -20;          // acceleration off the edge of something
constexpr float kSlamDownSpeed = 5;   // at least
constexpr float kNearGround = 0.25f;  // he may jump again
constexpr float kDuckTimeout = 0.3f;  // seconds between slides
}  // namespace

// --- speed ---

float CharacterPathKinematics::GetRunningSpeed(float deltaTime) {
  if (!levelBlockBehaviour || !levelBlockBehaviour->stageData) return 0;
  const float speed = float(levelBlockBehaviour->stageData->PlayerSpeed);
  if (LerpEventEnd) {
    LerpAmountEventEnd += speed / 12 * LerpSpeedEventEnd * deltaTime;
    return engine::Lerp(speed, 0.0f, LerpAmountEventEnd);
  }
  return GetIncreasedSpeed(speed, deltaTime);
}

void CharacterPathKinematics::IncreaseSpeed(float amount, float delay, bool) {
  IncreasedSpeed = true;
  SpeedIncrease = amount;
  SpeedIncreaseDelay = delay;
}

float CharacterPathKinematics::GetIncreasedSpeed(float speed, float deltaTime) {
  if (!IncreasedSpeed) return speed;
  if (SpeedIncreaseDelay > 0) return SpeedIncreaseDelay -= deltaTime, speed;
  return speed + SpeedIncrease;
}

void CharacterPathKinematics::ResetIncreasedSpeed() {
  IncreasedSpeed = false;
  SpeedIncrease = SpeedIncreaseDelay = 0;
}

void CharacterPathKinematics::LerpSpeedOfCharacterToPause(float rate) {
  LerpEventEnd = true;
  LerpSpeedEventEnd = rate;
}

// --- jumps ---

void CharacterPathKinematics::ResetGravityAndInitialSpeed() {
  const bool level = Main::Instance().RZGameMgr->IsLevelRunnerType();
  const float height = level ? JumpHeight : JetbikeJumpHeight, time = level ? JumpTime : JetbikeJumpTime;
  InitialJumpSpeed = 2 * height / time;
  Gravity = -InitialJumpSpeed / time;
}

void CharacterPathKinematics::HandleUp() {
  if (!IsNearGround || (IsInTheAir() && !ChangingLane)) {
    MoveQueue = MoveActions::Up;
    return;
  }
  Jump();
  OnActionUp();
}

void CharacterPathKinematics::Jump() {
  AnimateJump = WasJumpTriggeredThisFrame = true;
  AirPosition = WorldSpacePosition.y;
  JumpSpeed = InitialJumpSpeed;
  Play(CharacterAction::Jump);
}

void CharacterPathKinematics::CalculateJumpPosition(float deltaTime) {
  AirPosition += (JumpSpeed + Gravity * deltaTime * 0.5f) * deltaTime;
  JumpSpeed += Gravity * deltaTime;
  if (deltaTime <= 0 || AirPosition > 0) return;
  OnGroundHit();
  ResetJump(true);
}

void CharacterPathKinematics::SlamDown() {
  SlammedDown = true;
  JumpSpeed = std::min(JumpSpeed, -kSlamDownSpeed);
  CanShockwave = !IsNearGround;
}

void CharacterPathKinematics::OnGroundHit() {
  if (SlammedDown && !FallenDown && CanShockwave) runnerController->Shockwave(false, false);
}

void CharacterPathKinematics::ResetJump(bool) {
  AnimateJump = SlammedDown = false;
  AirPosition = CurrentLanePosition.y = 0;
  ResetGravityAndInitialSpeed();
}

// --- slides ---

bool CharacterPathKinematics::IsInTheAir() const { return AnimateJump; }

bool CharacterPathKinematics::CanDuck() const { return kDuckTimeout < GameTime::Time() - DuckStartTime; }

void CharacterPathKinematics::HandleDownAction() {
  if (!IsInTheAir() && !CanDuck()) {
    MoveQueue = MoveActions::Down;
    return;
  }
  OnActionDown();
  if (IsInTheAir() || !IsOnGround) SlamDown();
  if (!IsInTheAir()) DuckStartTime = GameTime::Time();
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
  Vec3& position = WorldSpacePosition;
  const Vec3 wanted = position;
  if (IsInTheAir()) {
    position.y = AirPosition;
    GravityAcceleration = 0;
    if (ShouldCheckForJumpOver) {
      collisionController->CollidableColliderCache.TryAddObstacleToSet(position, collisionController->BoxExtents,
                                                                       JumpOverObjects);
      if (!std::exchange(DidRemoveTakeOffObjects, true)) ObjectsJumpedFrom = JumpOverObjects;
    }
  } else if (!FallenDown) {
    position.y += (deltaTime * kFall * 0.5f + GravityAcceleration) * deltaTime;
    GravityAcceleration += deltaTime * kFall;
  }

  Vec3 previous = PreviousWorldSpacePosition;
  const Vec3 movement = position - previous;
  const bool wasOnGround = IsOnGround;
  HitNormal = Vec3(0);
  if (!ChangingLane) previous.x = position.x;
  if (IsCollisionEnabled())
    Collide(previous, movement, deltaTime);
  else
    IsOnGround = false;

  FindGround();
  TryReportJumpOverAndClear();
  if (IsOnGround && !wasOnGround && !WasJumpTriggeredThisFrame) {
    OnGroundHit();
    ResetJump(true);
    OnHitGround();
  }
  if (IsOnGround && !IsOnRamp) GravityAcceleration = 0;
  if (GodMode) position.z = wanted.z;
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
