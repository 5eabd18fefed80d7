#pragma once
#include <vector>

#include "engine/component.h"
#include "engine/physics.h"
#include "engine/world.h"
#include "runner/character/enums.h"
#include "runner/core/collision_cache.h"
#include "runner/core/dynamic_trigger.h"

namespace engine {
class Curve;
}

namespace game {

class CharacterInstance;
class CollisionController;
class LevelBlockBehaviour;
class LevelBlockData;
class MainCharacterAnimationController;
class RunnerController;

// Moves the hero along the three lanes of the track: his speed, the queue of his moves, jumps and slides, and what
// happens when he runs into something. It computes positions; his figure follows in the late step. The run controller
// steps it.
//
//   character_path_kinematics.cpp        the run and its frame step
//   character_path_kinematics_moves.cpp  moves and lanes
//   character_path_kinematics_jumps.cpp  speed, jumps, slides, the ground
//   character_path_kinematics_hits.cpp   contacts, hits, crashes, save-me
class CharacterPathKinematics : public engine::Component {
 public:
  static constexpr int All = 15;  // the filter that lets every move through

  void Describe(engine::Fields&) override;
  void Init();
  void SetCharacter(CharacterInstance* character);
  void StartRun(engine::Vec3 position, bool withIntro);
  void EndRun();
  void OnIntroEnd();
  void OnUpdate(float deltaTime);
  void OnLateUpdate();

  // --- the track under him ---
  void OffsetTo000(engine::Vec3 offset);  // the world moved back to the origin
  void SetInitialPathMesh(LevelBlockBehaviour& block);
  void SetNextPathMesh(LevelBlockBehaviour& block);
  void EnqueueDynamicTrigger(const DynamicTrigger& trigger);  // those that come first are the first
  void ClearDynamicTriggers() { DynamicTriggers.clear(); }

  // --- moves; lanes are 0 to 2 from the left ---
  void QueueMoveAction(MoveActions move, bool canQueue);  // canQueue: even while another one runs
  void SetAllowedInputFilter(int filter) { CurrentInputFilter = PausedInputFilter = filter; }
  void ResetInput();
  void PauseInput();
  void ResumeInput();
  void ClearInputQueue() { MoveQueue = MoveActions::None; }
  bool IsInTheAir() const { return AnimateJump; }
  bool CanDuck() const;

  void IncreaseSpeed(float amount, float delay);  // until ResetIncreasedSpeed; the delay in seconds
  void ResetIncreasedSpeed();
  void LerpSpeedOfCharacterToPause(float rate);  // a level ends

  // --- hits ---
  void HandleCharacterHit(engine::Vec3 lastSafePosition, bool clearsObstacles, int attack);
  void OnCrashStart();
  void FallDown(CrashMode mode);
  void OnSaveMe(engine::Vec3 position, CrashMode mode);
  void OnSaveMeEnd();
  void ResetWobble();

  void OnSaveMeWithKite(engine::Vec3 /*position*/) {}
  void TriggerEndOfSpecialEvent(bool /*isGameLevel*/) {}

  // --- set pieces ---
  void SuperJump(engine::Vec3 /*start*/, const engine::Curve&, float /*distance*/, bool /*shockwaveOnLand*/,
                 bool /*resetSpeedOnLand*/, bool /*animateCamera*/) {
    engine::Unbuilt("super jumps");
  }
  void AnticipateSuperJump() {}  // the pose before it, unless he is in the air or being saved
  void StartCheckpointCharge(float /*fov*/, float /*speedIncrease*/) { engine::Unbuilt("charging at checkpoints"); }
  void TriggerImpactAnimation() {}
  void EndCheckpointCharge() {}
  void AddRooftopTransition(bool /*intro*/, engine::Vec3 /*end*/) {}  // onto the rooftops, or down
  void TriggerFever() {}
  void StartPortalIntro() {}
  void PositionCharacterOnLane(int lane) { CurrentLane = lane; }

  // --- powers ---
  void StartSuperPower() {}
  void ResetSuperpower() {}
  void ResetSwordAbility() {}
  void ResetFireBallAbility() {}

  // --- the guide within a run ---
  void OnlyRecActions(MoveActions /*move*/, bool /*force*/) {}  // no other move counts
  void SetGuide() {}
  void ResetGuide() {}
  void TriggerPos(engine::Vec3 /*position*/) {}
  MoveActions GetPreviousAction() const { return MoveActions::None; }  // that of the last half second

  void ResetToStartPosition() {}
  void EnterGameOnInroEnd() { OnIntroEnd(); }
  void Pause(bool /*pause*/) {}  // the sounds of his clips

  engine::Vec3 WorldSpacePosition{0}, CurrentLanePosition{0};  // where he is; the point of the track below him
  engine::Vec3 GroundWorldSpacePosition{0};                    // of the surface below him
  float RunningSpeed = 0, CurrentSpeed = 2.5f;
  float RooftopHeight = 0;  // above 0 on rooftops
  int CurrentLane = 1;      // while he changes lanes the one he goes to
  bool GameOver = false, CanMove = true, GodMode = false, IsDucking = false;
  bool IsOnGround = false, IsNearGround = false, IsOnRamp = false, ChangingLane = false;
  bool IsInWobble = false;  // after a side contact: the next one is a hit
  bool IsSaveMeInProgress = false, CanMoveInSaveMe = true;
  bool InFever = false, InSnowball = false;
  bool inSpecialAttack = false;  // with the sword
  float startSuperJumpPosY = 0;  // where the last super jump began
  MotionState CurrentRunnerState = MotionState::Running;
  float TransitionUpTime = -1, TransitionDownTime = -1;  // seconds into a passage over the rooftops; -1: none
  CrashMode CurrentCrashMode = CrashMode::Normal;
  std::vector<DynamicTrigger> DynamicTriggers;
  engine::Event<> OnFxCrashStarted, OnFxFallStarted, OnHitGround;
  engine::Event<> OnActionUp, OnActionLeft, OnActionRight, OnActionDown;  // a move is carried out

 private:
  void Reset(engine::Vec3 position, bool withIntro);
  void UpdateMove(float deltaTime);
  void Move(float deltaTime);
  void WalkDynamicTriggers();
  bool IsCollisionEnabled() const;

  void UpdateMoveQueue();
  void HandleSide(bool left);
  bool ChangeLane(bool left);
  void ReverseChangeLane();
  void SetLaneOffset(float step);
  void EndLaneChange();
  void Play(CharacterAction action);

  float GetRunningSpeed(float deltaTime);
  float GetIncreasedSpeed(float speed, float deltaTime);
  void ResetGravityAndInitialSpeed();
  void HandleUp();
  void HandleDown();
  void Jump();
  void SlamDown();
  void OnGroundHit();
  void ResetJump();
  void ResetDuck();
  void OnDuckStart() { IsDucking = true; }
  void OnDuckEnd();
  void CalculateJumpPosition(float deltaTime);
  void UpdateMoveCollision(float deltaTime);
  void FindGround();
  void CountJumpedObstacles();

  void Sweep(engine::Vec3 previous, engine::Vec3 movement, float deltaTime);
  bool OnCollideCallback(CollidableObject& object, engine::BoxCollider* collider, engine::Hit& hit,
                         engine::Vec3 position, engine::Vec3 direction, CollideDelegateType type);
  CrashMode GetCrashMode(CollidableObject* object);
  bool DetermineWobble(bool right);
  void UpdateWobble();
  void OnGameOver(engine::Event<>& started);
  void OnCrashEnd();
  void OnFallEnd();

  engine::Ref<RunnerController> runnerController;
  engine::Ref<CollisionController> collisionController;
  engine::Ref<CharacterInstance> character_;
  engine::Ref<MainCharacterAnimationController> animation_;
  engine::Ref<LevelBlockBehaviour> levelBlock_;  // under him

  // Authored: a jump reaches its height after its time, seconds. The first pair is for levels.
  float JumpTime = 0.5f, JumpHeight = 2, JetbikeJumpTime = 0.5f, JetbikeJumpHeight = 2;

  engine::Vec3 PreviousWorldSpacePosition{0};
  engine::Vec3 TargetLanePosition{0};  // of the last reset
  engine::Vec3 CurrentFrameOffset{0};  // the origin moved in this frame
  float LaneWidth = 1.25f;

  MoveActions MoveQueue = MoveActions::None, PreviousMoveAction = MoveActions::None;  // the last one counts
  int CurrentInputFilter = All, PausedInputFilter = All;
  bool InputPaused = false, CanJump = true;

  int CurrentLaneIndex = 1;  // whose middle his x is counted from
  float LaneOffset = 0, PreviousLaneOffset = 0, LaneOffsetProgress = 1, PreviousLaneOffsetProgress = 1;
  bool JumpingLeft = false, PreviousJumpedLeft = false, PreviousJumpedRight = false;
  int ChangeLaneIndex = 0, ChangeLaneHitIndex = 0;  // the change that a side contact has turned back

  bool AnimateJump = false, WasJumpTriggeredThisFrame = false, SlammedDown = false, CanShockwave = true;
  float AirPosition = 0, JumpSpeed = 0, Gravity = 0, InitialJumpSpeed = 0, GravityAcceleration = 0;
  float DuckStartTime = -1000;
  bool CollisionInDuck = false;
  std::vector<uint32_t> SlideUnderObstacles;  // ids
  std::vector<engine::Ref<CollidableObject>> JumpOverObjects, ObjectsJumpedFrom;
  bool ShouldCheckForJumpOver = false, DidRemoveTakeOffObjects = false;

  bool IncreasedSpeed = false, LerpEventEnd = false;
  float SpeedIncrease = 0, SpeedIncreaseDelay = 0, LerpSpeedEventEnd = 1, LerpAmountEventEnd = 0;

  engine::Vec3 HitNormal{0};
  float WobbleTime = 0, GodTime = 0;  // seconds into the wobble; left of the protection after a hit
  bool FallenDown = false;
};

}  // namespace game
