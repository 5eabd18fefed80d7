#include "runner/character/character_path_kinematics.h"

#include <algorithm>

#include "engine/scene_object.h"
#include "progression/tutorial/runner_tutorials_controller.h"
#include "runner/character/character_instance.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera_follow_player.h"
#include "runner/core/collision_controller.h"
#include "runner/core/game_time.h"
#include "runner/core/level_block_behaviour.h"
#include "runner/core/level_block_data.h"
#include "runner/core/road_behaviour.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_physics_controller.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

CLASS(CharacterPathKinematics);

void CharacterPathKinematics::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("RunnerController", runnerController)("CollisionController", collisionController);
  f("JumpTime", JumpTime)("JumpHeight", JumpHeight);
  f("JetbikeJumpTime", JetbikeJumpTime)("JetbikeJumpHeight", JetbikeJumpHeight);
}

// --- a run ---

void CharacterPathKinematics::Init() {
  ResetGravityAndInitialSpeed();
  GodMode = false;
  SlideUnderObstacles.reserve(20);
  JumpOverObjects.reserve(20);
  ObjectsJumpedFrom.reserve(20);
}

void CharacterPathKinematics::SetCharacter(CharacterInstance* character) {
  using Events = CharacterAnimationEvents;
  using Kinematics = CharacterPathKinematics;
  const std::pair<engine::Event<> Events::*, void (Kinematics::*)()> handlers[] = {
      {&Events::OnIntroEnd, &Kinematics::OnIntroEnd},
      {&Events::OnDuckStart, &Kinematics::OnDuckStart},
      {&Events::OnDuckEnd, &Kinematics::OnDuckEnd},
      {&Events::OnCrashEnd, &Kinematics::OnCrashEnd},
      {&Events::OnFallEnd, &Kinematics::OnFallEnd}};
  if (mainCharacterAnimationController)
    for (auto& [event, handler] : handlers) (mainCharacterAnimationController->events.*event).Remove(this, handler);
  characterController = character ? character->characterController : nullptr;
  mainCharacterAnimationController = character ? character->mainCharacterAnimationController : nullptr;
  if (mainCharacterAnimationController)
    for (auto& [event, handler] : handlers) (mainCharacterAnimationController->events.*event).Add(this, handler);
}

void CharacterPathKinematics::StartRun(Vec3 position, bool withIntro) {
  ClearDynamicTriggers();
  LerpEventEnd = false;
  LerpAmountEventEnd = 0;  // else he would stop dead at the end of a second level
  RooftopHeight = RunningSpeed = 0;
  Reset(position, withIntro, true);
  ShouldCheckForJumpOver = false;
}

void CharacterPathKinematics::EndRun() { Reset(WorldSpacePosition, false, true); }

void CharacterPathKinematics::Reset(Vec3 position, bool withIntro, bool resetSuperjump) {
  FallenDown = IsNearGround = GameOver = IsSaveMeInProgress = GodMode = false;
  CanMove = !withIntro;
  CanJump = true;
  WorldSpacePosition = GroundWorldSpacePosition = PreviousWorldSpacePosition = position;
  CurrentLanePosition = TargetLanePosition = {position.x, 0, position.z};
  GodTimer = 0;
  ResetIncreasedSpeed();
  ResetWobble();
  ResetJump(resetSuperjump);
  ResetDuck();
  GravityAcceleration = 0;
  ChangeLaneIndex = ChangeLaneHitIndex = 0;
  ChangingLane = PreviousJumpedLeft = PreviousJumpedRight = false;
  LaneOffsetProgress = PreviousLaneOffsetProgress = 1;
  CurrentLane = position.x < -0.4f ? 0 : position.x < 0.4f ? 1 : 2;
  UpdateChangeLaneMesh();
  ClearInputQueue();
  SetAllowedInputFilter(withIntro ? 0 : All);
}

void CharacterPathKinematics::ResetToStartPosition() {
  Reset(WorldSpacePosition, false, true);
  ResetInput();
}

void CharacterPathKinematics::Pause(bool) {}

void CharacterPathKinematics::OnIntroEnd() {
  CanMove = true;
  SetAllowedInputFilter(All);
  runnerController->runnerTutorialsController->TryToStartTutorial();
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
  CurrentLane = RoadBehaviour::LaneCount() / 2;
  SetNextPathMesh(block);
  UpdateMove(0);
}

void CharacterPathKinematics::SetNextPathMesh(LevelBlockBehaviour& block) {
  levelBlockBehaviour = block;
  LaneWidth = block.LevelBlock->RoadWidth > 0 ? block.LevelBlock->RoadWidth : RoadBehaviour::LaneWidth;
  if (block.LevelBlock->PlayerSpeed > 0) RunningSpeed = block.LevelBlock->PlayerSpeed;
}

void CharacterPathKinematics::EnqueueDynamicTrigger(const DynamicTrigger& trigger) {
  auto next = std::find_if(DynamicTriggers.begin(), DynamicTriggers.end(),
                           [&](auto& queued) { return queued.Position.z > trigger.Position.z; });
  DynamicTriggers.insert(next, trigger);
}

// One in a frame.
void CharacterPathKinematics::WalkDynamicTriggers() {
  const float body = WorldSpacePosition.z + CurrentFrameOffset.z;
  CurrentFrameOffset = Vec3(0);
  auto passed =
      std::find_if(DynamicTriggers.begin(), DynamicTriggers.end(), [&](auto& t) { return t.Position.z < body; });
  if (passed == DynamicTriggers.end()) return;
  DynamicTriggers.erase(passed);
  engine::Unbuilt("passages over rooftops");
}

// --- the frame step ---

void CharacterPathKinematics::OnUpdate(float deltaTime) {
  UpdateMoveQueue();
  if (runnerController->Paused) return;
  RunningSpeed = CurrentSpeed = GetRunningSpeed(deltaTime);
  UpdateWobbleAnimation();
  UpdateMove(CanMove ? deltaTime : 0);
}

void CharacterPathKinematics::UpdateMove(float deltaTime) {
  RunnerPhysicsController& physics = *runnerController->runnerPhysicsController;
  if (!GameOver) {
    Move(deltaTime);
    if (!GameOver) {
      const float reach = PreviousWorldSpacePosition.z + 1.1f * collisionController->BoxExtents.x;
      physics.OnPhysicsPreUpdatePlaceables(reach, WorldSpacePosition, deltaTime);
    }
  }
  UpdateMoveCollision(deltaTime);
  if (!GameOver) physics.OnPhysicsPostUpdatePlaceables();
  PreviousWorldSpacePosition = WorldSpacePosition;
  if (GodTimer > 0 && (GodTimer -= deltaTime) <= 0) GodMode = false;
}

void CharacterPathKinematics::Move(float deltaTime) {
  constexpr float kLaneSpeed = 26;  // changes a second
  SetLaneOffset(kLaneSpeed * deltaTime);
  CurrentLanePosition.x = LaneOffset + LaneWidth * float(CurrentLaneIndex - 1);
  CurrentLanePosition.z += CurrentSpeed * deltaTime * Main::Instance().nSpeedRatio;
  WalkDynamicTriggers();
  if (AnimateJump) CalculateJumpPosition(deltaTime);
  WorldSpacePosition.x = CurrentLanePosition.x;
  WorldSpacePosition.z = CurrentLanePosition.z;
  if (levelBlockBehaviour && CurrentLanePosition.z > levelBlockBehaviour->EndPosition.z)
    runnerController->SetPlayerAtNextLevelBlock();
}

CameraFollowPlayer& CharacterPathKinematics::Camera() const { return *Main::Instance().cameraFollowPlayer; }

bool CharacterPathKinematics::IsCollisionEnabled() const { return !runnerController->IsTeleporting(); }

void CharacterPathKinematics::OnLateUpdate() {
  if (!Main::Instance().runnerManager->InRunner) return;
  if (!runnerController->Paused && characterController) {
    characterController->Node().SetPosition(WorldSpacePosition);
    mainCharacterAnimationController->SetShadowHeight(std::max(RooftopHeight, GroundWorldSpacePosition.y));
  }
  Main::Instance().cameraFollowPlayer->OnLateUpdate(*this, GameTime::DeltaTime());
  WasJumpTriggeredThisFrame = false;
}

}  // namespace game
