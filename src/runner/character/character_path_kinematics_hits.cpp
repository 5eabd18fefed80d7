// What contacts do to the hero: nothing, a wobble, a hit that costs health, the end of the run.
#include "engine/platform/system.h"
#include "foundation/threading/timer_manager.h"
#include "publisher/log_records.h"
#include "publisher/runner_report_record_manager.h"
#include "publisher/sdk_center_manager.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_animation_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/set_pieces/set_pieces.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/collision/collision_controller.h"
#include "runner/core/collision/runner_physics_controller.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_state.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/rz_game_manager.h"
#include "runner/effects/camera_shake_controller.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/powers/runner_attribute_mgr.h"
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
constexpr float kWobbleTimeout = 1.5f;     // seconds after the last side contact
constexpr float kProtection = 1;           // seconds after a hit
constexpr float kSmallObstacleHeight = 1;  // he falls over it
constexpr float kMinClip = 0.1f, kMinStep = 0.2f;

void Vibrate(float) { engine::System::Vibrate(); }
}  // namespace

// --- contacts ---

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

// False when the frame's step ends with the contact.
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
  if (runnerController->bossFightController->QTEState) return false;

  CollidableObject* obstacle = collisionController->LastCollidableObjectHit.Get();
  const Types kind = obstacle ? obstacle->CollidableType : Types::None;
  // What he runs up does him no harm, so it costs no shield.
  const bool carriesHim = kind == Types::Ramp || kind == Types::Ropes || (kind == Types::Climb && clips);
  bool crash = false;
  switch (type) {
    case CollideType::Side:
      if (InSnowball()) return false;
      if (ChangingLane && ChangeLaneHitIndex != ChangeLaneIndex) {
        ChangeLaneHitIndex = ChangeLaneIndex;
        ReverseChangeLane();
      }
      if (AnimateSuperJump || (!carriesHim && WardsOff())) break;
      crash = DetermineWobble(movement.x > 0);
      if (crash) break;
      IsDucking = false;
      if (movement.x > 0)
        runnerController->characterAnimationController->OnSideHitRight();
      else
        runnerController->characterAnimationController->OnSideHitLeft();
      break;
    case CollideType::Front:
      if (WardsOff()) break;
      CurrentCrashMode = GetCrashMode(obstacle);
      crash = true;
      break;
    case CollideType::SlideSide:
      SetLaneOffset(1);
      break;
    case CollideType::ClipUp:
    case CollideType::ClipFront:
      if (!carriesHim) WardsOff();
      break;
    case CollideType::ClipSideLeft:
    case CollideType::ClipSideRight:
    case CollideType::ClipSideStep:
      if (!carriesHim && WardsOff()) break;
      crash = DetermineWobble(true);
      if (!crash && ChangingLane && type != CollideType::ClipSideStep) SetLaneOffset(1);
      break;
    case CollideType::None:
      break;
  }
  std::erase(JumpOverObjects, collisionController->LastCollidableObjectHit);
  if (!crash || GameOver) return true;
  if (CollidableObject* hit = move.hit.collidableObject.Get()) {
    if (auto* projectile = dynamic_cast<CollidableProjectile*>(hit))
      HandleCharacterHit(move.lastSafePosition, true, projectile->Atk);
    hit->PlayExplorEffectIfHit();
  }
  HandleCharacterHit(move.lastSafePosition, true, 1);  // after that of a projectile he is protected, or done for
  return true;
}

CrashMode CharacterPathKinematics::GetCrashMode(CollidableObject* object) {
  const auto* group = object ? dynamic_cast<MovingObstacle*>(object->ParentPlaceable.Get()) : nullptr;
  if (dynamic_cast<CollidableProjectile*>(object) || (group && group->MoveSpeed() > 0)) {
    runnerController->OnCleanUp();
    return CrashMode::Large;
  }
  if (AnimateSuperJump || AnimateCraneJump) {
    FallDown(CrashMode::WallSlam);
    FallenDown = true;
    return CrashMode::WallSlam;
  }
  return object && object->ObstacleSize.y <= kSmallObstacleHeight ? CrashMode::Small : CrashMode::Normal;
}

// He falls off the rooftops where nothing is below him.
void CharacterPathKinematics::TestRooftopFall() {
  if (RooftopHeight <= 0 || SuperPowerTime >= 0 || GameOver || FallenDown) return;
  float& height = WorldSpacePosition.y;
  if (GodMode) {
    height = std::max(height, RooftopHeight);
    return;
  }
  if (IsInTheAir()) {
    if (height >= RooftopHeight - 0.5f) return;
  } else {
    if (IsOnGround || (height >= RooftopHeight && !IsSliding())) return;
    Vec3 near = WorldSpacePosition, far = near;
    if (collisionController->FindGroundPosition(near, false) ||
        collisionController->FindGroundPosition(far, false, runnerController->LowFarAwayObjects))
      return;
  }
  FallenDown = true;
  FallDown(CrashMode::Fall);
}

// --- wobbling ---

// True when he was wobbling already.
bool CharacterPathKinematics::DetermineWobble(bool right) {
  if (runnerController->InSuperpower || InSnowball()) return false;
  if (!IsInWobble) {
    StartOrExtendWobbleAnimation(true);
    return false;
  }
  if (WardsOff()) return false;
  runnerController->runnerStateData->FinishType = "clip";
  CurrentCrashMode = right ? CrashMode::Right : CrashMode::Left;
  return true;
}

void CharacterPathKinematics::StartOrExtendWobbleAnimation(bool shakeCamera) {
  WobbleTime = 0;
  if (std::exchange(IsInWobble, true)) return;
  runnerController->OnSideHitVfx();
  runnerController->characterAnimationController->OnWobbleStart(shakeCamera);
}

void CharacterPathKinematics::UpdateWobbleAnimation() {
  if (!IsInWobble || (WobbleTime += GameTime::DeltaTime()) < kWobbleTimeout) return;
  IsInWobble = false;
  runnerController->characterAnimationController->OnWobbleEnd();
}

void CharacterPathKinematics::ResetWobble() {
  if (std::exchange(IsInWobble, false)) runnerController->characterAnimationController->OnWobbleEnd();
  WobbleTime = 0;
}

// --- hits ---

// Whatever would hurt him asks here first. A shield breaks only when nothing else protects him.
bool CharacterPathKinematics::WardsOff() {
  return GodMode || pieces_->wall.IsUp() || InSnowball() || IsSaveMeInProgress || runnerController->InSuperpower ||
         runnerController->pickUpsController->CheckShieldCrash();
}

void CharacterPathKinematics::HandleCharacterHit(Vec3 lastSafePosition, bool clearsObstacles, int attack) {
  if (GameOver || WardsOff()) return;
  RunnerController& run = *runnerController;
  RunnerStateData& data = *run.runnerStateData;
  const RZGameManager& game = *Main::Instance().RZGameMgr;
  if (game.IsEndlessRunnerType() && run.runnerGadgetsController->Enabled) {  // he falls off the gadget, unhurt
    run.TriggerPortal(run.ChooseNextWorld(data.UnlockedWorlds, data.CurrentWorld.Get()), PortalConfigType::Default,
                      false);
    return;
  }
  if (auto& hit = collisionController->LastCollidableObjectHit)
    RunnerReportRecordManager::Instance().SetLastCollidableHit(hit->Name());
  RunnerAttributeMgr& attributes = *Main::Instance().runnerAttributeMgr;
  attributes.RunningBeHit(-attack);
  if (run.runnerUiController) run.runnerUiController->SetHpBarProgress(attributes.InGameHp());
  TimerManager::Instance().DoTimer(0.2f, Vibrate, 1);
  if (attack >= 0) {
    ++data.BeHurtCnt;
    run.pickUpsController->StopRecoverHp();
  }
  if (attributes.InGameHp() <= 0) {
    WorldSpacePosition = lastSafePosition + HitNormal * 0.1f;
    OnCrashStart();
  } else {
    if (clearsObstacles) run.ClearObstaclesDisHit(RunningSpeed);
    run.OnHitVfx();
    if (auto& shake = Camera().cameraShakeController) shake->Shake(0.25f, 0.5f, 0, true, true, true);
    run.characterAnimationController->OnHitFront();
    protection_.Take(GodMode);
    GodTimer = kProtection;
    run.OnGoldVfx();
  }
  if (game.IsLevelRunnerType())
    SdkCenterManager::Instance().ReportAliCloudEvent2(AliCloudEvent2::gamelevel_hp_reduce,
                                                      AliCloudLogGameLevelPlayerBeHit());
}

void CharacterPathKinematics::OnCrashStart() {
  if (WardsOff()) return;
  RunnerStateData& data = *runnerController->runnerStateData;
  if (auto& hit = collisionController->LastCollidableObjectHit) data.CrashedObstacleId = hit->Name();
  data.SpeedAtCrash = RunningSpeed;
  if (data.FinishType != "clip") data.FinishType = "crash";
  OnGameOver(OnFxCrashStarted, false);
}

void CharacterPathKinematics::DefeatCharacter(CollidableObject& object) {
  collisionController->LastCollidableObjectHit = object;
  OnCrashStart();
}

// --- the end of the run ---

void CharacterPathKinematics::FallDown(CrashMode mode) {
  CurrentCrashMode = mode;
  runnerController->pickUpsController->OnShieldEnd(false, true);
  RunnerReportRecordManager::Instance().SetLastCollidableHitFromFallDown();
  OnGameOver(OnFxFallStarted, false);
}

void CharacterPathKinematics::MakeCharacterCrash(bool isQTEFail) {
  if (!isQTEFail) return FallDown(CrashMode::Normal);
  OnGameOver(OnFxFallStarted, true);
  OnCrashEnd();
  OnFxFallEnded();
}

void CharacterPathKinematics::OnGameOver(engine::Event<>& started, bool isQTEFail) {
  GameOver = true;
  ResetJump(true);
  ResetWobble();
  SetAllowedInputFilter(0);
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
  Reset(position, false, true);
  IsSaveMeInProgress = true;
  mainCharacterAnimationController->SetAnimationInSaveMe(true);
  CanMoveInSaveMe =
      RooftopHeight == 0 && DistanceToDynamicTrigger(DynamicTriggerTypes::StartTransitionUp) > CurrentSpeed;
  if (!CanMoveInSaveMe) {
    stands_.Take(CanMove);
    runnerController->runnerInputController->DisableWhile(swipes_);
  }
  Play(mode == CrashMode::Large ? CharacterAction::SaveMeLarge : CharacterAction::SaveMe);
}

void CharacterPathKinematics::OnSaveMeWithKite(Vec3 position) {
  position.y = std::max(position.y, RooftopHeight);  // below the rooftops he would fall again
  Reset(position, false, true);
  StartKiting(2, 0.5f);
}

void CharacterPathKinematics::OnSaveMeEnd() {
  IsSaveMeInProgress = false;
  mainCharacterAnimationController->SetAnimationInSaveMe(false);
  if (std::exchange(IsSpecialGameOverTriggered, false)) OnSpecialEventEnd(endsLevel_);
  if (!CanMoveInSaveMe) Reset(WorldSpacePosition, false, true);
}

// --- a level or an event is won ---

void CharacterPathKinematics::TriggerEndOfSpecialEvent(bool isGameLevel) {
  if (!IsSaveMeInProgress) return OnSpecialEventEnd(isGameLevel);
  IsSpecialGameOverTriggered = true;
  endsLevel_ = isGameLevel;
}

void CharacterPathKinematics::OnSpecialEventEnd(bool isGameLevel) {
  GodMode = true;
  runnerController->StopGoldVfx();
  Camera().SetAnimatedCameraMode(5, 6, true, true, false);
  Camera().SetAnimatedCameraStartBlend(5);
  // Straight to the run: as an action of its own it could meet another one in this frame and be refused.
  Main::Instance().gameStateManager->StateOf<RunnerState>().OnAction(
      isGameLevel ? GameAction::GameLevelVectory : GameAction::SpecialEventGameOver, {});
  mainCharacterAnimationController->SetIsSpecialEventEnding(true);
}

}  // namespace game
