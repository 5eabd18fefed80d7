// What the hero runs into, and how his run ends and goes on.
#include "publisher/runner_report_record_manager.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_animation_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/collision/collision_controller.h"
#include "runner/core/collision/runner_physics_controller.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_state.h"
#include "runner/core/runner_state_data.h"
#include "runner/powers/runner_gadgets_controller.h"
#include "runner/track/obstacles/collidable_projectile.h"
#include "runner/track/obstacles/moving_obstacle.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

using engine::Vec3;
using Types = CollidableTypes;

namespace {
constexpr float kSmallObstacleHeight = 1;  // he falls over it
// Contacts that shift him less than this are ignored: kMinClip is the whole length of the shift
// for any clip, kMinStep only its height, for a side step.
constexpr float kMinClip = 0.1f, kMinStep = 0.2f;
}  // namespace

// --- contacts ---

bool CharacterPathKinematics::OnCollideCallback(CollidableObject& object, engine::BoxCollider*, engine::Hit& hit, Vec3,
                                                Vec3, CollideDelegateType type) {
  // Returns false for one case only: an obstacle that he is sliding under.
  if (type == CollideDelegateType::Resolve) return true;
  hits_.Normal = hit.normal;
  if (type == CollideDelegateType::ClosestContact) {
    // A normal this flat belongs to an almost upright face, within about 6 degrees.
    if (std::abs(hit.normal.y) < 0.1f) runnerController->runnerPhysicsController->RemovePostUpdatePlacable(object);
    return true;
  }
  const bool slides = object.CollidableType == Types::Slide || object.MutiableType == Types::Slide;
  // Ducking alone isn't enough: high in the air he would still hit it.
  if (!IsDucking || !IsNearGround || !slides) return true;
  // A normal pointing up means that he touched its top, which doesn't count as passing under it.
  if (hit.normal.y < 0.9f) passed_.SlideUnder(object);
  return false;
}

// False when the frame's step ends with the contact.
bool CharacterPathKinematics::Collide(Vec3 previous, Vec3 movement, float deltaTime) {
  CollisionController::Move move;
  move.position = WorldSpacePosition;
  move.targetPosition = {TargetLanePosition.x, WorldSpacePosition.y, WorldSpacePosition.z};
  move.previousPosition = move.triggerCenterPosition = move.lastSafePosition = previous;
  move.onGround = IsOnGround;
  move.isOnRamp = IsOnRamp;
  // The move goes both ways: what Collide writes into it, such as position and ground contact, is
  // read back below.
  CollideType type = collisionController->Collide(runnerController->NearObstacles, move,
                                                  {this, &CharacterPathKinematics::OnCollideCallback});
  WorldSpacePosition = move.position;
  IsOnRamp = move.isOnRamp;
  // A step of zero seconds, as when he may not move, leaves his ground contact as it was.
  if (deltaTime > 0) IsOnGround = move.onGround;
  // In the air without a contact there is nothing to judge. On the ground the code goes on even
  // then, so that passed_ hears of the last object.
  if ((type == CollideType::None && !IsOnGround) || GameOver) return true;

  // Relies on the clip kinds standing from ClipUp onwards in the enum. It is taken before the type
  // may become None, because carriesHim asks for it later.
  const bool clips = type >= CollideType::ClipUp;
  // A side step of 0.15 in height is dropped here, one of 0.25 counts.
  if (type == CollideType::ClipSideStep && std::abs(move.offset.y) < kMinStep) type = CollideType::None;
  if (clips && glm::length(move.offset) <= kMinClip) type = CollideType::None;
  // During a boss's quick-time event no contact costs him anything.
  if (runnerController->bossFightController->QTEState) return false;

  CollidableObject* obstacle = collisionController->LastCollidableObjectHit.Get();
  const Types kind = obstacle ? obstacle->CollidableType : Types::None;
  // What he runs up does him no harm, so it costs no shield.
  const bool carriesHim = kind == Types::Ramp || kind == Types::Ropes || (kind == Types::Climb && clips);
  bool crash = false;
  switch (type) {
    case CollideType::Side:
      if (InSnowball()) return false;
      // He returns to his lane even if something protects him from the hit.
      lanes_.TurnBack();
      // The order matters: WardsOff can use up protection, so it isn't asked in a super jump or
      // about something that carries him.
      if (AnimateSuperJump || (!carriesHim && hits_.WardsOff())) break;
      // The first brush makes him wobble and yields false; another one during the wobble is a
      // crash.
      crash = hits_.Brush(movement.x > 0);
      if (crash) break;
      IsDucking = false;
      if (movement.x > 0)
        runnerController->characterAnimationController->OnSideHitRight();
      else
        runnerController->characterAnimationController->OnSideHitLeft();
      break;
    case CollideType::Front:
      if (hits_.WardsOff()) break;
      // Asked only after protection has failed, because GetCrashMode can end the run itself.
      CurrentCrashMode = GetCrashMode(obstacle);
      crash = true;
      break;
    case CollideType::SlideSide:
      lanes_.Complete();
      break;
    case CollideType::ClipUp:
    case CollideType::ClipFront:
      // The answer isn't needed, as there is no crash either way; the call is made for its effect
      // on what protects him.
      if (!carriesHim) hits_.WardsOff();
      break;
    case CollideType::ClipSideLeft:
    case CollideType::ClipSideRight:
    case CollideType::ClipSideStep:
      if (!carriesHim && hits_.WardsOff()) break;
      crash = hits_.Brush(true);
      if (!crash && ChangingLane() && type != CollideType::ClipSideStep) lanes_.Complete();
      break;
    case CollideType::None:
      break;
  }
  passed_.Hit(collisionController->LastCollidableObjectHit);
  // GameOver is already set if GetCrashMode let him fall, and a second hit must not follow.
  if (!crash || GameOver) return true;
  if (CollidableObject* hit = move.hit.collidableObject.Get()) {
    if (auto* projectile = dynamic_cast<CollidableProjectile*>(hit))
      HandleCharacterHit(move.lastSafePosition, true, projectile->Atk);
    hit->PlayExplorEffectIfHit();
  }
  HandleCharacterHit(move.lastSafePosition, true, 1);  // after that of a projectile he is protected, or done for
  return true;
}

// Not a plain query: it may clean up the track or start a fall. Null is accepted and gives Normal,
// or WallSlam during a super or crane jump.
CrashMode CharacterPathKinematics::GetCrashMode(CollidableObject* object) {
  const auto* group = object ? dynamic_cast<MovingObstacle*>(object->ParentPlaceable.Get()) : nullptr;
  if (dynamic_cast<CollidableProjectile*>(object) || (group && group->MoveSpeed() > 0)) {
    runnerController->OnCleanUp();
    return CrashMode::Large;
  }
  if (AnimateSuperJump || AnimateCraneJump) {
    FallDown(CrashMode::WallSlam);
    // Keeps TestRooftopFall from starting another fall.
    FallenDown = true;
    return CrashMode::WallSlam;
  }
  // A height of exactly 1 is still Small, 1.2 is Normal.
  return object && object->ObstacleSize.y <= kSmallObstacleHeight ? CrashMode::Small : CrashMode::Normal;
}

// He falls off the rooftops where nothing is below him.
void CharacterPathKinematics::TestRooftopFall() {
  if (RooftopHeight <= 0 || powers_.KeepsHeight() || GameOver || FallenDown) return;
  float& height = WorldSpacePosition.y;
  if (GodMode) {  // he runs on over the gaps, level with the roofs: higher up he would float, and take no swipe
    // RooftopHeight includes half his box, which is taken off again here: 10.9 with a box of 1.8
    // gives roofs at 10. At 9.7 he is lifted to 10 and counts as standing.
    const float roof = RooftopHeight - collisionController->BoxExtents.y / 2;
    if (height <= roof) {
      height = roof;
      IsOnGround = true;
    }
    return;
  }
  if (IsInTheAir()) {
    // In the air he has half a unit to spare: with a RooftopHeight of 10.9 he falls only below
    // 10.4.
    if (height >= RooftopHeight - 0.5f) return;
  } else {
    if (IsOnGround || (height >= RooftopHeight && !IsSliding())) return;
    // Each search gets its own copy, so neither can move him or change where the other starts. The
    // far objects are searched only if the near ones offer no ground.
    Vec3 near = WorldSpacePosition, far = near;
    if (collisionController->FindGroundPosition(near, false) ||
        collisionController->FindGroundPosition(far, false, runnerController->LowFarAwayObjects))
      return;
  }
  FallenDown = true;
  FallDown(CrashMode::Fall);
}

// --- the end of the run ---

void CharacterPathKinematics::OnCrashStart() {
  // If something takes the hit, the run goes on and nothing is recorded.
  if (hits_.WardsOff()) return;
  RunnerStateData& data = *runnerController->runnerStateData;
  if (auto& hit = collisionController->LastCollidableObjectHit) data.CrashedObstacleId = hit->Name();
  data.SpeedAtCrash = RunningSpeed;
  // A "clip" that is already noted stays; OnFallEnd, however, replaces whatever stands there.
  if (data.FinishType != "clip") data.FinishType = "crash";
  OnGameOver(OnFxCrashStarted, false);
}

void CharacterPathKinematics::DefeatCharacter(CollidableObject& object) {
  // Must come first, as OnCrashStart reads the obstacle's name from it.
  collisionController->LastCollidableObjectHit = object;
  OnCrashStart();
}

// Doesn't ask WardsOff, so no protection prevents a fall; a running shield is ended instead.
void CharacterPathKinematics::FallDown(CrashMode mode) {
  CurrentCrashMode = mode;
  runnerController->pickUpsController->OnShieldEnd(false, true);
  RunnerReportRecordManager::Instance().SetLastCollidableHitFromFallDown();
  OnGameOver(OnFxFallStarted, false);
}

void CharacterPathKinematics::MakeCharacterCrash(bool isQTEFail) {
  if (!isQTEFail) return FallDown(CrashMode::Normal);
  // A failed quick-time event doesn't wait for a clip: start and end are raised in one go.
  // OnFallEnd is bypassed, so FinishType isn't set to "fall".
  CurrentCrashMode = CrashMode::Normal;
  OnGameOver(OnFxFallStarted, true);
  OnCrashEnd();
  OnFxFallEnded();
}

void CharacterPathKinematics::OnGameOver(engine::Event<>& started, bool isQTEFail) {
  // Set before all else, so that whatever is called from here already sees the run as over.
  GameOver = true;
  ResetJump(true);
  ResetWobble();
  SetAllowedInputFilter(0);
  // A contact may have stopped him short of his lane position; without this the two would differ
  // in z from here on.
  CurrentLanePosition.z = WorldSpacePosition.z;
  if (isQTEFail)
    runnerController->OnQTECrash();
  else
    runnerController->OnCrash();
  started();
}

void CharacterPathKinematics::OnCrashEnd() {
  runnerController->runnerStateData->CrashEnded = true;
  OnFxCrashEnded();
}

void CharacterPathKinematics::OnFallEnd() {
  runnerController->runnerStateData->FinishType = "fall";
  OnCrashEnd();
  OnFxFallEnded();
}

// --- and on again ---

void CharacterPathKinematics::OnSaveMe(Vec3 position, CrashMode mode) {
  // Comes before Begin, because Reset also resets saveMe_. It clears GameOver and FallenDown too,
  // without which he would not move again.
  Reset(position, false, true);
  saveMe_.Begin(mode);
}

void CharacterPathKinematics::OnSaveMeWithKite(Vec3 position) {
  // Saved at height 0 with a RooftopHeight of 8, he starts at 8.
  position.y = std::max(position.y, RooftopHeight);  // below the rooftops he would fall again
  Reset(position, false, true);
  // After Reset, which would end the kite again. He gains 2 units a second after half a second.
  StartKiting(2, 0.5f);
}

// --- a level or an event is won ---

void CharacterPathKinematics::TriggerEndOfSpecialEvent(bool isGameLevel) {
  IsSaveMeInProgress() ? saveMe_.WinLater(isGameLevel) : OnSpecialEventEnd(isGameLevel);
}

void CharacterPathKinematics::OnSpecialEventEnd(bool isGameLevel) {
  // Nothing may hurt him while he celebrates. Reset leaves this on; Init turns it off.
  GodMode = true;
  runnerController->StopGoldVfx();
  runnerController->runnerGadgetsController->DismountToCheer();
  Camera().SetAnimatedCameraMode(5, 6, {.lerpToNormalOnEnd = true});
  Camera().SetAnimatedCameraStartBlend(5);
  // Straight to the run: as an action of its own it could meet another one in this frame and be refused.
  Main::Instance().gameStateManager->StateOf<RunnerState>().OnAction(
      isGameLevel ? GameAction::GameLevelVectory : GameAction::SpecialEventGameOver, {});
  mainCharacterAnimationController->SetIsSpecialEventEnding(true);
}

}  // namespace game
