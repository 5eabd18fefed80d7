/*
 * Moves the hero through a run, one frame at a time. OnUpdate works out his speed and calls
 * UpdateMove, which advances him, checks the way he took for collisions and only then stores the
 * new place as the previous one. OnLateUpdate comes afterwards, so figure and camera work from a
 * finished position. Reset is the shared way back to a clean state, for a start, an end and a
 * second life alike. SetCharacter connects the events of his clips, through which an animation can
 * open the input or end a slide.
 */
#include "runner/character/character_path_kinematics.h"

#include "engine/objects/scene_object.h"
#include "progression/events/special_events_manager.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/tutorial/runner_tutorials_controller.h"
#include "runner/character/character_instance.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/set_pieces/set_pieces.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/collision/collision_controller.h"
#include "runner/core/collision/runner_physics_controller.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/core/streaming/road_behaviour.h"
#include "runner/core/streaming/stage_data.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/powers/runner_attribute_mgr.h"
#include "runner/track/obstacles/collidable_object.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

CLASS(CharacterPathKinematics);

// Constructor and destructor stand here because the header only declares SetPieces, and unique_ptr
// needs the complete type to delete it.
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
}

// Null lets go of the present character. The old events are disconnected before the pointers
// change; afterwards they could no longer be reached, and the old clips would go on steering this
// object.
void CharacterPathKinematics::SetCharacter(CharacterInstance* character) {
  if (mainCharacterAnimationController && mainCharacterAnimationController->characterAnimationEvents)
    Listen(*mainCharacterAnimationController->characterAnimationEvents, false);
  characterController = character ? character->characterController : nullptr;
  mainCharacterAnimationController = character ? character->mainCharacterAnimationController.get() : nullptr;
  if (mainCharacterAnimationController) Listen(*mainCharacterAnimationController->characterAnimationEvents, true);
}

void CharacterPathKinematics::Listen(Events& events, bool on) {
  using Hero = CharacterPathKinematics;
  // Removing before adding keeps a handler from being registered twice when Listen is called with
  // true again.
  auto listen = [&](auto& event, auto handler) {
    event.Remove(this, handler);
    if (on) event.Add(this, handler);
  };
  // The table holds the events without arguments. OnSnapToCamera carries three floats and so has a
  // type of its own, which is why it is connected separately.
  static constexpr std::pair<engine::Event<> Events::*, void (Hero::*)()> kHandlers[] = {
      {&Events::OnIntroEnd, &Hero::OnIntroEnd},
      {&Events::OnDuckStart, &Hero::OnDuckStart},
      {&Events::OnDuckEnd, &Hero::OnDuckEnd},
      {&Events::OnCrashEnd, &Hero::OnCrashEnd},
      {&Events::OnFallEnd, &Hero::OnFallEnd},
      {&Events::OnDisableShockwave, &Hero::OnDisableShockwave},
      {&Events::OnDisableAnimatedCamera, &Hero::DisableAnimatedCamera}};
  for (auto& [event, handler] : kHandlers) listen(events.*event, handler);
  listen(events.OnSnapToCamera, &Hero::OnSnapToCamera);
  pieces_->Listen(events, on);
  powers_.Listen(events, on);
}

void CharacterPathKinematics::StartRun(Vec3 position, bool withIntro) {
  ClearDynamicTriggers();
  // Reset itself assigns neither of these, so they are cleared here, where a run begins from
  // nothing.
  RooftopHeight = RunningSpeed = 0;
  pace_.StartRun();
  Reset(position, withIntro, true);
  // Places the figure at once; otherwise it would stand at its old place until the late step.
  if (characterController) characterController->CharacterTransform->SetPosition(position);
  Camera().CameraOverridenY.reset();

  Main& root = Main::Instance();
  const SpecialEventsManager& event = *root.specialEventsManager;
  // Outside an event the main mission decides whether jumps are counted; within one, the goal must
  // be JumpObstacles.
  if (!event.IsPlayerInSpecialEventRunner)
    passed_.CountsJumps = root.mainMissionManager->IsRunnerMainMissionEnabled();
  else if (event.CurrencyGoalState)
    passed_.CountsJumps = event.CurrencyGoalState->GoalType == GoalType::JumpObstacles;
}

void CharacterPathKinematics::EndRun() {
  if (mainCharacterAnimationController) mainCharacterAnimationController->EndRun();
  pace_.CountTime(*runnerController, 0);
  Restart();
}

void CharacterPathKinematics::Restart() { Reset(WorldSpacePosition, false, true); }

void CharacterPathKinematics::ResetToStartPosition() {
  Restart();
  ResetInput();
}

// Every caller passes the place where he is to stand. With an intro he neither moves nor takes
// swipes until OnIntroEnd undoes both.
void CharacterPathKinematics::Reset(Vec3 position, bool withIntro, bool resetSuperjump) {
  FallenDown = IsNearGround = GameOver = false;
  CanMove = !withIntro;
  CanJump = true;
  saveMe_.Reset();
  powers_.Reset();
  ResetSetPieces();
  // Previous and present place must be equal, or the next collision check would sweep from where
  // he was before to here and hit what lies between.
  WorldSpacePosition = GroundWorldSpacePosition = PreviousWorldSpacePosition = position;
  WorldspaceRotation = engine::kNoRotation;
  // Lane positions lie on the road, hence the height 0; his real height is kept in
  // WorldSpacePosition.
  CurrentLanePosition = TargetLanePosition = {position.x, 0, position.z};
  GravityAcceleration = 0;
  ResetIncreasedSpeed();
  ResetWobble();
  ResetJump(resetSuperjump);
  ResetDuck();

  InFever = false;
  figure_.Reset();
  lanes_.Reset(position.x);
  SetAllowedInputFilter(withIntro ? 0 : All);
  if (characterController) characterController->ResetCheckpointHit();  // he may have been charging at a gate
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

void CharacterPathKinematics::Play(CharacterAction action) {
  if (mainCharacterAnimationController) mainCharacterAnimationController->SetAnimationAction(action);
}

// --- the track ---

void CharacterPathKinematics::OffsetTo000(Vec3 offset) {
  // The previous position has to move along, or the next step would seem as long as the offset.
  // With -500 in z, 512 and 511.8 become 12 and 11.8, and the step remains 0.2.
  for (Vec3* point : {&CurrentLanePosition, &TargetLanePosition, &WorldSpacePosition, &PreviousWorldSpacePosition,
                      &GroundWorldSpacePosition})
    *point += offset;
  ahead_.Offset(offset);
}

void CharacterPathKinematics::SetInitialPathMesh(LevelBlockBehaviour& block) {
  // Integer division gives the middle lane: 3 lanes give 1.
  PositionCharacterOnLane(RoadBehaviour::LaneCount() / 2);
  SetNextPathMesh(block);
  // A step of zero seconds doesn't advance him, but it runs the collision pass, so he is settled
  // on the block before the first frame.
  UpdateMove(0);
}

void CharacterPathKinematics::SetNextPathMesh(LevelBlockBehaviour& block) {
  levelBlockBehaviour = block;
  lanes_.Width = block.LevelBlock->RoadWidth > 0 ? block.LevelBlock->RoadWidth : RoadBehaviour::LaneWidth;
  // A block without a speed keeps the one he has and starts no new time count. Its width has been
  // taken over already, as that applies either way.
  if (block.LevelBlock->PlayerSpeed <= 0) return;
  RunningSpeed = float(block.LevelBlock->PlayerSpeed);
  pace_.CountTime(*runnerController, block.stageData ? block.stageData->PlayerSpeed : 0);
}

// Handles at most one trigger in each step; a second one waits for the next.
void CharacterPathKinematics::WalkDynamicTriggers() {
  const auto trigger = ahead_.Next();
  if (!trigger) return;
  switch (trigger->Type) {
    case DynamicTriggerTypes::StartTransitionUp:
      return runnerController->StartRooftopTransition(true, trigger->TargetPosition);
    case DynamicTriggerTypes::IncomingTransitionDown:
      // No jump may begin shortly before the drop. StartTransitionDown lifts the ban, and so does
      // Reset if that trigger is never reached.
      CanJump = false;
      pieces_->snowball.Explode();
      return;
    case DynamicTriggerTypes::StartTransitionDown:
      CanJump = true;
      return runnerController->StartRooftopTransition(false, trigger->TargetPosition);
    case DynamicTriggerTypes::StartFadingSpecialHorizon:
      return runnerController->StartFadingSpecialHorizon();
  }
}

// --- the frame step ---

void CharacterPathKinematics::OnUpdate(float deltaTime) {
  // Stands before the pause test, so the queue is stepped in a paused run too.
  UpdateMoveQueue();
  if (runnerController->Paused) return;
  RunningSpeed = CurrentSpeed = GetRunningSpeed(deltaTime);
  hits_.StepWobble();
  runnerController->UpdateDips();
  // When he may not move, the step is run with zero seconds rather than skipped, so contacts are
  // still handled. A scale of 0.5 turns a frame of 0.02 s into 0.01 s for him alone; his speed was
  // computed from the unscaled time.
  UpdateMove(CanMove ? deltaTime * DeltaTimeScale : 0);
}

void CharacterPathKinematics::UpdateMove(float deltaTime) {
  RunnerPhysicsController& physics = *runnerController->runnerPhysicsController;
  if (!GameOver) Move(deltaTime);
  // GameOver is read anew at each stage, because the stage before may have ended the run.
  if (!GameOver) {
    const float reach = PreviousWorldSpacePosition.z + 1.1f * collisionController->BoxExtents.x;
    physics.OnPhysicsPreUpdatePlaceables(reach, WorldSpacePosition, deltaTime);
  }
  UpdateMoveCollision(deltaTime);
  if (!GameOver) physics.OnPhysicsPostUpdatePlaceables();
  // Only now, since the collision pass needs the way from the old place to the new one.
  PreviousWorldSpacePosition = WorldSpacePosition;
  hits_.Step(deltaTime);
}

void CharacterPathKinematics::Move(float deltaTime) {
  constexpr float kLaneSpeed = 26, kFeverLaneSpeed = 40;  // changes a second
  const bool sprints = CanFeverSprint();
  // In a frame of 0.02 s this passes 0.52, or 0.8 in a fever sprint.
  lanes_.Step((sprints ? kFeverLaneSpeed : kLaneSpeed) * deltaTime);
  if (sprints) {
    // CanFeverSprint has made sure that there is a target.
    lanes_.SprintAt(runnerController->SprintTarget->Node().Position(), deltaTime);
  } else {
    CurrentLanePosition.x = lanes_.X();
    CurrentLanePosition.z += CurrentSpeed * deltaTime * Main::Instance().nSpeedRatio;
    WorldspaceRotation = engine::kNoRotation;
  }
  // Comes after his advance, so that a trigger is met in the very frame in which he reaches it.
  WalkDynamicTriggers();

  // Plain and crane jumps share one calculation. A super jump follows its own curve, and Fly
  // returns false once that is done.
  if (AnimateJump || AnimateCraneJump)
    CalculateJumpPosition(deltaTime);
  else if (AnimateSuperJump && !pieces_->superJump.Fly(deltaTime))
    EndFlight();

  // The height is left out: jumps, set pieces and the ground decide it.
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
  // The figure is stepped even in a pause, but told that he doesn't move. The camera follows the
  // figure, and StepAfterCamera needs the camera's new place.
  if (characterController) figure_.Step(moves);
  Camera().OnLateUpdate(*this, GameTime::DeltaTime());
  if (moves) figure_.StepAfterCamera();
  // Cleared at the very end, so that everything before it in this frame can still see the jump.
  WasJumpTriggeredThisFrame = false;
}

}  // namespace game
