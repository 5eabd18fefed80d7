#include "runner/character/character_path_kinematics.h"

#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "progression/events/special_events_manager.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/tutorial/runner_tutorials_controller.h"
#include "runner/character/character_figure.h"
#include "runner/character/character_instance.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/set_pieces/set_pieces.h"
#include "runner/character/superpowers/superpower_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/collision/collision_controller.h"
#include "runner/core/collision/runner_physics_controller.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/core/streaming/road_behaviour.h"
#include "runner/core/streaming/stage_data.h"
#include "runner/effects/screen_fades.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/powers/runner_attribute_mgr.h"
#include "runner/powers/runner_gadgets_controller.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

CLASS(CharacterPathKinematics);

CharacterPathKinematics::CharacterPathKinematics() : pieces_(std::make_unique<SetPieces>(*this)) {}
CharacterPathKinematics::~CharacterPathKinematics() = default;

void CharacterPathKinematics::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("RunnerController", runnerController)("CollisionController", collisionController);
  f("JumpTime", JumpTime)("JumpHeight", JumpHeight);
  f("JetbikeJumpTime", JetbikeJumpTime)("JetbikeJumpHeight", JetbikeJumpHeight);
  f("KiteAscendingCurve", KiteAscendingCurve)("KiteHeightChangeSpeed", KiteHeightChangeSpeed);
}

// --- a run ---

void CharacterPathKinematics::Init() {
  ResetGravityAndInitialSpeed();
  GodMode = false;
  DynamicTriggers.reserve(10);
  SlideUnderObstacles.reserve(20);
  JumpOverObjects.reserve(20);
  ObjectsJumpedFrom.reserve(20);
}

void CharacterPathKinematics::SetCharacter(CharacterInstance* character) {
  if (mainCharacterAnimationController) Listen(*mainCharacterAnimationController->characterAnimationEvents, false);
  characterController = character ? character->characterController : nullptr;
  mainCharacterAnimationController = character ? character->mainCharacterAnimationController.get() : nullptr;
  if (mainCharacterAnimationController) Listen(*mainCharacterAnimationController->characterAnimationEvents, true);
}

void CharacterPathKinematics::Listen(Events& events, bool on) {
  using Hero = CharacterPathKinematics;
  auto listen = [&](auto& event, auto handler) {
    event.Remove(this, handler);
    if (on) event.Add(this, handler);
  };
  static constexpr std::pair<engine::Event<> Events::*, void (Hero::*)()> kHandlers[] = {
      {&Events::OnIntroEnd, &Hero::OnIntroEnd},
      {&Events::OnDuckStart, &Hero::OnDuckStart},
      {&Events::OnDuckEnd, &Hero::OnDuckEnd},
      {&Events::OnCrashEnd, &Hero::OnCrashEnd},
      {&Events::OnFallEnd, &Hero::OnFallEnd},
      {&Events::OnDisableShockwave, &Hero::OnDisableShockwave},
      {&Events::OnDisableAnimatedCamera, &Hero::DisableAnimatedCamera},
      {&Events::OnSuperpowerIntroEnd, &Hero::OnSuperpowerIntroEnd},
      {&Events::OnSuperpowerBurst, &Hero::OnSuperpowerBurst},
      {&Events::OnSuperPowerTunnel, &Hero::OnSuperPowerTunnel},
      {&Events::OnSuperpowerForwardEnd, &Hero::OnSuperpowerForwardEnd},
      {&Events::OnSuperpowerBlast, &Hero::OnSuperpowerBlast},
      {&Events::OnSuperpowerTeleportIn, &Hero::OnSuperpowerTeleportIn},
      {&Events::OnSuperpowerTeleportOut, &Hero::OnSuperpowerTeleportOut},
      {&Events::OnSuperpowerEnd, &Hero::OnSuperpowerEnd},
      {&Events::OnSwordEnd, &Hero::OnSwordEnd},
      {&Events::OnFireBallEnd, &Hero::OnFireBallEnd},
      {&Events::ResetBossScale, &Hero::ResetBossScaleByEvent},
      {&Events::OnSmackEnd, &Hero::OnSmackEnd},
      {&Events::OnTackleAction1, &Hero::OnTackleAction<0>},
      {&Events::OnTackleAction2, &Hero::OnTackleAction<1>},
      {&Events::OnTackleAction3, &Hero::OnTackleAction<2>},
      {&Events::OnTackleAction4, &Hero::OnTackleAction<3>},
      {&Events::OnTracleFeverAciton1, &Hero::OnAttackFeverAction<0>},
      {&Events::OnTracleFeverAciton2, &Hero::OnAttackFeverAction<1>},
      {&Events::OnTracleFeverAciton3, &Hero::OnAttackFeverAction<2>},
      {&Events::OnTracleFeverAciton4, &Hero::OnAttackFeverAction<3>},
      {&Events::OnTracleFeverAciton5, &Hero::OnAttackFeverAction<4>},
      {&Events::OnTracleFeverAciton6, &Hero::OnAttackFeverAction<5>}};
  for (auto& [event, handler] : kHandlers) listen(events.*event, handler);
  listen(events.OnSnapToCamera, &Hero::OnSnapToCamera);
  listen(events.OnDonutFloorSmash, &Hero::OnDonutFloorSmash);
  listen(events.OnDamageBossByEvent, &Hero::DamageBossByEvent);
  listen(events.SetEffectActiveAction, &Hero::SetCharacterEffectActive);
  pieces_->Listen(events, on);
}

void CharacterPathKinematics::StartRun(Vec3 position, bool withIntro) {
  ClearDynamicTriggers();
  LerpEventEnd = false;
  LerpAmountEventEnd = 0;  // else he would stop dead at the end of a second level
  AnalyticsCurrentSpeed = 0;
  TimeSinceSpeedStart = engine::Time::Seconds();
  RooftopHeight = RunningSpeed = 0;
  PreviousStageDataRunningSpeed = -1;
  Reset(position, withIntro, true);
  if (characterController) characterController->CharacterTransform->SetPosition(position);
  Camera().CameraOverridenY.reset();

  Main& root = Main::Instance();
  const SpecialEventsManager& event = *root.specialEventsManager;
  if (!event.IsPlayerInSpecialEventRunner)
    ShouldCheckForJumpOver = root.mainMissionManager->IsRunnerMainMissionEnabled();
  else if (event.CurrencyGoalState)
    ShouldCheckForJumpOver = event.CurrencyGoalState->GoalType == GoalType::JumpObstacles;
}

void CharacterPathKinematics::EndRun() {
  if (characterController) characterController->ResetCheckpointHit();
  if (mainCharacterAnimationController) mainCharacterAnimationController->EndRun();
  SetTimeOnPreviousSpeed(AnalyticsCurrentSpeed);
  Reset(WorldSpacePosition, false, true);
}

void CharacterPathKinematics::ResetToStartPosition() {
  Reset(WorldSpacePosition, false, true);
  ResetInput();
}

void CharacterPathKinematics::Reset(Vec3 position, bool withIntro, bool resetSuperjump) {
  FallenDown = IsNearGround = GameOver = false;
  CanMove = !withIntro;
  swipes_.Release();
  CanJump = true;
  ResetSetPieces();
  WorldSpacePosition = GroundWorldSpacePosition = PreviousWorldSpacePosition = position;
  WorldspaceRotation = engine::kNoRotation;
  CurrentLanePosition = TargetLanePosition = {position.x, 0, position.z};
  GravityAcceleration = 0;
  ResetIncreasedSpeed();
  ResetWobble();
  ResetJump(resetSuperjump);
  ResetDuck();

  SuperPowerTime = -1;
  InSuperPowerIntro = IsSaveMeInProgress = IsSpecialGameOverTriggered = IsSnappingToCamera = InFever = false;
  ChangeLaneIndex = ChangeLaneHitIndex = 0;
  ChangingLane = false;
  LaneOffsetProgress = PreviousLaneOffsetProgress = 1;
  PositionCharacterOnLane(position.x < -0.4f ? 0 : position.x < 0.4f ? 1 : 2);
  UpdateChangeLaneMesh();
  SetAllowedInputFilter(withIntro ? 0 : All);
  if (mainCharacterAnimationController) {
    mainCharacterAnimationController->SetRunNormalTypeIndex(0);
    mainCharacterAnimationController->SetAnimationInSaveMe(false);
  }
  if (auto& display = runnerController->runnerUiController) {
    const RunnerAttributeMgr& attributes = *Main::Instance().runnerAttributeMgr;
    display->InitHpBarProgress(attributes.MaxGameHp());
    display->SetHpBarProgress(attributes.InGameHp());
  }
}

void CharacterPathKinematics::OnIntroEnd() {
  if (GameOver) return;  // a crash has cut it short
  CanMove = true;
  ClearAllowedInputFilter();
  runnerController->runnerTutorialsController->TryToStartTutorial();
}

void CharacterPathKinematics::Pause(bool pause) {
  if (mainCharacterAnimationController)
    mainCharacterAnimationController->characterAnimationEvents->PauseAllLoopAudioEvents(pause);
}

void CharacterPathKinematics::SetCharacterEffectActive(const std::string& effect, bool on) {
  characterController->SetEffectActive(effect, on);
}

void CharacterPathKinematics::Play(CharacterAction action) {
  if (mainCharacterAnimationController) mainCharacterAnimationController->SetAnimationAction(action);
}

// --- the track ---

void CharacterPathKinematics::OffsetTo000(Vec3 offset) {
  for (Vec3* point : {&CurrentLanePosition, &TargetLanePosition, &WorldSpacePosition, &PreviousWorldSpacePosition,
                      &GroundWorldSpacePosition})
    *point += offset;
  for (DynamicTrigger& trigger : DynamicTriggers) {
    trigger.Position += offset;
    trigger.TargetPosition += offset;
  }
  CurrentFrameOffset = offset;
}

void CharacterPathKinematics::SetInitialPathMesh(LevelBlockBehaviour& block) {
  PositionCharacterOnLane(RoadBehaviour::LaneCount() / 2);
  SetNextPathMesh(block);
  UpdateMove(0);
}

void CharacterPathKinematics::SetNextPathMesh(LevelBlockBehaviour& block) {
  levelBlockBehaviour = block;
  LaneWidth = block.LevelBlock->RoadWidth > 0 ? block.LevelBlock->RoadWidth : RoadBehaviour::LaneWidth;
  if (block.LevelBlock->PlayerSpeed <= 0) return;
  RunningSpeed = float(block.LevelBlock->PlayerSpeed);
  const int speed = block.stageData ? block.stageData->PlayerSpeed : 0;
  if (speed == AnalyticsCurrentSpeed) return;
  SetTimeOnPreviousSpeed(AnalyticsCurrentSpeed);
  AnalyticsCurrentSpeed = speed;
}

void CharacterPathKinematics::SetTimeOnPreviousSpeed(int speed) {
  if (speed <= 0 || runnerController->IsInBenchmarkMode) return;
  const double now = engine::Time::Seconds();
  runnerController->runnerStateData->AddSpeedDuration(speed, int(now - TimeSinceSpeedStart));
  TimeSinceSpeedStart = now;
}

void CharacterPathKinematics::EnqueueDynamicTrigger(const DynamicTrigger& trigger) {
  auto next = std::find_if(DynamicTriggers.begin(), DynamicTriggers.end(),
                           [&](auto& queued) { return queued.Position.z > trigger.Position.z; });
  DynamicTriggers.insert(next, trigger);
}

// Of his body, which still is where it was drawn before the origin moved.
float CharacterPathKinematics::BodyZ() const {
  return runnerController->characterController->BodyJoint->Position().z + CurrentFrameOffset.z;
}

float CharacterPathKinematics::DistanceToDynamicTrigger(DynamicTriggerTypes type) const {
  for (const DynamicTrigger& trigger : DynamicTriggers)
    if (trigger.Type == type) return trigger.Position.z - BodyZ();
  return std::numeric_limits<float>::max();
}

// One in a frame.
void CharacterPathKinematics::WalkDynamicTriggers() {
  const bool passed = !DynamicTriggers.empty() && DynamicTriggers.front().Position.z < BodyZ();
  CurrentFrameOffset = Vec3(0);
  if (!passed) return;
  const DynamicTrigger trigger = DynamicTriggers.front();
  DynamicTriggers.erase(DynamicTriggers.begin());
  switch (trigger.Type) {
    case DynamicTriggerTypes::StartTransitionUp:
      return runnerController->StartRooftopTransition(true, trigger.TargetPosition);
    case DynamicTriggerTypes::IncomingTransitionDown:
      CanJump = false;
      pieces_->snowball.Explode();
      return;
    case DynamicTriggerTypes::StartTransitionDown:
      CanJump = true;
      return runnerController->StartRooftopTransition(false, trigger.TargetPosition);
    case DynamicTriggerTypes::StartFadingSpecialHorizon:
      return runnerController->StartFadingSpecialHorizon();
  }
}

// --- the frame step ---

void CharacterPathKinematics::OnUpdate(float deltaTime) {
  UpdateMoveQueue();
  if (runnerController->Paused) return;
  RunningSpeed = CurrentSpeed = GetRunningSpeed(deltaTime);
  UpdateWobbleAnimation();
  runnerController->UpdateDips();
  UpdateMove(CanMove ? deltaTime * DeltaTimeScale : 0);
}

void CharacterPathKinematics::UpdateMove(float deltaTime) {
  RunnerPhysicsController& physics = *runnerController->runnerPhysicsController;
  if (!GameOver) Move(deltaTime);
  if (!GameOver) {
    const float reach = PreviousWorldSpacePosition.z + 1.1f * collisionController->BoxExtents.x;
    physics.OnPhysicsPreUpdatePlaceables(reach, WorldSpacePosition, deltaTime);
  }
  UpdateMoveCollision(deltaTime);
  if (!GameOver) physics.OnPhysicsPostUpdatePlaceables();
  PreviousWorldSpacePosition = WorldSpacePosition;
  if (GodTimer <= 0 || (GodTimer -= deltaTime) > 0) return;
  protection_.Release();
  runnerController->StopGoldVfx();
}

void CharacterPathKinematics::Move(float deltaTime) {
  constexpr float kLaneSpeed = 26, kFeverLaneSpeed = 40;  // changes a second
  const bool sprints = CanFeverSprint();
  SetLaneOffset((sprints ? kFeverLaneSpeed : kLaneSpeed) * deltaTime);
  if (sprints) {
    UpdateFeverSprint(deltaTime);
  } else {
    CurrentLanePosition.x = LaneOffset + LaneWidth * float(CurrentLaneIndex - 1);
    CurrentLanePosition.z += CurrentSpeed * deltaTime * Main::Instance().nSpeedRatio;
    WorldspaceRotation = engine::kNoRotation;
  }
  WalkDynamicTriggers();

  if (AnimateJump || AnimateCraneJump)
    CalculateJumpPosition(deltaTime);
  else if (AnimateSuperJump && !pieces_->superJump.Fly(deltaTime))
    EndFlight();

  WorldSpacePosition.x = CurrentLanePosition.x;
  WorldSpacePosition.z = CurrentLanePosition.z;
  if (levelBlockBehaviour && CurrentLanePosition.z > levelBlockBehaviour->EndPosition.z)
    runnerController->SetPlayerAtNextLevelBlock();
  pieces_->Step(deltaTime);
}

bool CharacterPathKinematics::IsCollisionEnabled() const { return !runnerController->IsTeleporting(); }

// --- the late step ---

void CharacterPathKinematics::OnLateUpdate() {
  if (!Main::Instance().runnerManager->InRunner) return;
  const bool moves = !runnerController->Paused && characterController;
  if (moves) {
    characterController->CharacterTransform->SetPosition(WorldSpacePosition);
    characterController->CharacterTransform->SetRotation(WorldspaceRotation);
    characterController->figure->Glide(GameTime::DeltaTime());
  }
  if (characterController) {
    FollowRootMotion();
    SetShadow();
  }
  Camera().OnLateUpdate(*this, GameTime::DeltaTime());
  if (moves && IsSnappingToCamera)
    characterController->CharacterTransform->SetPosition(UpdateSnapToCamera(GameTime::DeltaTime(), WorldSpacePosition));
  WasJumpTriggeredThisFrame = false;
}

// Some clips take him along: his root joint goes backwards while he gets forward.
void CharacterPathKinematics::FollowRootMotion() {
  engine::SceneObject& root = *characterController->RootJoint;
  Vec3 place = root.LocalPosition();
  if (place.z != 0) {
    const float offset = PreviousRootOffset - place.z;
    WorldSpacePosition.z += offset;
    if (runnerController->InSuperpower && characterController->superpowerController)
      characterController->superpowerController->OnOffset(offset);
  }
  PreviousRootOffset = place.z;
  place.z = 0;
  root.SetLocalPosition(place);
}

void CharacterPathKinematics::SetShadow() {
  constexpr float kOverEnd = 1.5f;  // seconds into the climb or the drop, from when his shadow lies at its end
  const float root = characterController->RootJoint->Position().y;
  float ground = std::max(RooftopHeight, GroundWorldSpacePosition.y);
  float distance = (root - (TransitionDownTime() > 0 ? RooftopHeight : ground)) * 4;
  if (TransitionDownTime() >= kOverEnd || TransitionUpTime() > kOverEnd) {
    ground = pieces_->rooftops.EndHeight();
    distance = (characterController->BodyJoint->Position().y - ground) * 0.045f;
  }
  RunnerGadgetsController& gadgets = *runnerController->runnerGadgetsController;
  // On his way to another world there is no ground.
  if (runnerController->IsTeleporting() || (gadgets.Enabled && !runnerController->InGadgetStage)) {
    distance = 1000;
    ground = -distance;
  }
  characterController->SetShadowValues(ground, distance);
  gadgets.TrySetShadowValues(ground, distance);
}

void CharacterPathKinematics::OnSnapToCamera(float x, float y, float z) {
  SnapToCameraOffset = {x, y, z};
  IsSnappingToCamera = true;
  SnapToCameraBlend = 0;
}

Vec3 CharacterPathKinematics::UpdateSnapToCamera(float deltaTime, Vec3 position) {
  constexpr float kSpeed = 20;  // the blend takes 1/20 s
  SnapToCameraBlend = std::min(SnapToCameraBlend + kSpeed * deltaTime, 1.0f);
  return glm::mix(position, Camera().Node().PointToWorld(SnapToCameraOffset), std::sqrt(SnapToCameraBlend));
}

}  // namespace game
