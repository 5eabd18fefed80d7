#pragma once
#include <vector>

#include "engine/geometry/curve.h"
#include "engine/geometry/physics.h"
#include "engine/objects/component.h"
#include "runner/character/enums.h"
#include "runner/core/collision/collision_cache.h"
#include "runner/core/collision/dynamic_trigger.h"
#include "runner/core/non_reallocating_list.h"

namespace game {

class CameraFollowPlayer;
class CharacterInstance;
class CollisionController;
class FCCharacterController;
class LevelBlockBehaviour;
class MainCharacterAnimationController;
class RunnerController;
struct CharacterAnimationEvents;
struct QteCallbacks;

// Moves the hero along the three lanes of the track: his speed, the queue of his moves, jumps and slides, set pieces
// like rooftops and kites, and what happens when he runs into something. It computes positions; his figure follows in
// the late step. The run controller steps it.
//
//   character_path_kinematics.cpp          the run and its frame step
//   character_path_kinematics_moves.cpp    moves and lanes, the guide
//   character_path_kinematics_jumps.cpp    speed, jumps, slides, the ground
//   character_path_kinematics_hits.cpp     contacts, hits, crashes, save-me
//   character_path_kinematics_special.cpp  rooftops, super jumps, cranes, ropes, kites, snowballs, charges, walls
//   character_path_kinematics_powers.cpp   superpower, weapons, boss fights, fever
class CharacterPathKinematics : public engine::Component {
 public:
  static constexpr int All = 15;  // the filter that lets every move through

  void Describe(engine::Fields&) override;
  void Init();
  void SetCharacter(CharacterInstance* character);
  void StartRun(engine::Vec3 position, bool withIntro);
  void EndRun();
  void OnIntroEnd();
  void EnterGameOnInroEnd() { OnIntroEnd(); }
  void ResetToStartPosition();  // where he is, with every move allowed
  void OnUpdate(float deltaTime);
  void OnLateUpdate();
  void Pause(bool pause);  // the sounds of his clips

  // --- the track under him ---
  void OffsetTo000(engine::Vec3 offset);  // the world moved back to the origin
  void SetInitialPathMesh(LevelBlockBehaviour& block);
  void SetNextPathMesh(LevelBlockBehaviour& block);
  void EnqueueDynamicTrigger(const DynamicTrigger& trigger);  // those that come first are the first
  void ClearDynamicTriggers() { DynamicTriggers.clear(); }
  float DistanceToDynamicTrigger(DynamicTriggerTypes type) const;  // to the next one; endless without one

  // --- moves; lanes are 0 to 2 from the left ---
  void QueueMoveAction(MoveActions move, bool canQueue);  // canQueue: even while another one runs
  void SetAllowedInputFilter(int filter) { CurrentInputFilter = PausedInputFilter = filter; }
  void ClearAllowedInputFilter() { SetAllowedInputFilter(All); }
  void ResetInput();
  void PauseInput();
  void ResumeInput();
  void ClearInputQueue() { MoveQueue = MoveActions::None; }
  void PositionCharacterOnLane(int lane);  // at once
  void AnimateCharacterToMiddleLane() { PositionCharacterOnLane(1); }
  void HandleUpAction();  // a swipe up, at once
  bool IsInTheAir() const;
  bool IsInMoveAnimation() const { return IsInTheAir() || ChangingLane || !CanDuck(); }
  bool CanDuck() const;
  float GetRandomDifferentLaneXPos(float x) const;  // the middle lane's from an outer one, else one of the outer ones'

  // --- the guide within a run ---
  void OnlyRecActions(MoveActions move, bool force);  // shows that move; forced, no other counts
  void SetGuide() { mGuideing = true; }
  void ResetGuide() { mGuideing = false; }
  void TriggerPos(engine::Vec3 position) { mTriggerPos = position; }  // of what asks for the move
  MoveActions GetPreviousAction() const { return mCurMoveAction; }    // that of the last half second

  // --- speed ---
  void IncreaseSpeed(float amount, float delay, bool enableTunnel);  // until ResetIncreasedSpeed; the delay in seconds
  void ResetIncreasedSpeed();
  bool IsSpeedIncreased() const { return IncreasedSpeed; }
  void LerpSpeedOfCharacterToPause(float rate);  // a level or event ends: at 1 he stands after a second or less
  void ResetJump(bool resetSuperjump);

  // --- hits ---
  void HandleCharacterHit(engine::Vec3 lastSafePosition, bool clearsObstacles, int attack);
  void OnCrashStart();
  void FallDown(CrashMode mode);
  void MakeCharacterCrash(bool isQTEFail);  // a boss ends the run
  void OnSaveMe(engine::Vec3 position, CrashMode mode);
  void OnSaveMeWithKite(engine::Vec3 position);
  void OnSaveMeEnd();
  void ResetWobble();
  void TriggerEndOfSpecialEvent(bool isGameLevel);  // the level or event is won, at the latest after a save-me

  // --- set pieces; distances and heights in units, fields of view in degrees ---
  void AddRooftopTransition(bool intro, engine::Vec3 end);  // onto the rooftops, or down
  void SuperJump(engine::Vec3 start, const engine::Curve& heights, float distance, bool shockwaveOnLand,
                 bool resetSpeedOnLand, bool animateCamera);
  void AnticipateSuperJump();  // the pose before it, unless he is in one or being saved
  void StartSwing(engine::SceneObject& joint);
  void ReleaseSwing();  // still hanging, he takes moves again
  void EndSwing();
  void StartSliding(float slidingFOV, float speedIncreaseDelay, float speedIncreaseAmount);  // down a rope
  void StopSliding();
  void StartKiting(float speedIncrease, float speedIncreaseDelay);
  void StopKiting();
  void OnKiteReleased();
  void StartSnowball(float duration);
  void StartCheckpointCharge(float fov, float speedIncrease);
  void TriggerImpactAnimation();
  void EndCheckpointCharge();
  void StartSnowpileCharge(float fov, float speedIncrease);
  void EndSnowpileCharge();
  void EndSetPieces();  // the track is gone, and with it the triggers that would have ended them

  // --- powers, fights ---
  void StartSuperPower();
  void ResetSuperpower();
  void StartKunaiAbility();
  void ResetKunaiAbility();
  void StartKunaiSpecialAbility();
  void ResetKunaiSpecialAbility();
  void StartSwordAbility();
  void ResetSwordAbility();
  void StartFireBallAbility();
  void OnFireBallStart();
  void ResetFireBallAbility();
  void StartPortalIntro();
  void TriggerFever();
  bool CanFeverSprint() const;  // towards the run's sprint target
  void SetFightAction(FightAction action, bool force);
  bool IsFightActionState() const { return true; }  // he can always strike
  void AttackSprint(bool ahead);                    // at an enemy ahead of him, or beside him
  void FeverAttack(bool left);
  void RegisterQteAction(const QteCallbacks& callbacks);
  void UnRegisterQteAction();
  void RegisterBossDefaultEndAction(const engine::Delegate<void()>& callback);
  void UnRegisterBossDefaultEndAction();

  // --- where he is ---
  engine::Vec3 WorldSpacePosition{0}, CurrentLanePosition{0};  // and the point of the track below him
  engine::Vec3 PreviousWorldSpacePosition{0};
  engine::Vec3 GroundWorldSpacePosition{0};  // of the surface below him
  engine::Quat WorldspaceRotation = engine::kNoRotation;
  float RunningSpeed = 0, CurrentSpeed = 2.5f;
  int CurrentLane = 1;  // while he changes lanes the one he goes to

  // --- what he does ---
  MotionState CurrentRunnerState = MotionState::Running;
  bool GameOver = false, CanMove = true, GodMode = false, IsDucking = false;
  bool IsOnGround = false, IsNearGround = false, IsOnRamp = false, ChangingLane = false;
  bool AnimateJump = false, AnimateSuperJump = false, AnimateCraneJump = false;  // AirPosition is his height
  bool IsSwinging = false, IsKiting = false, IsSliding = false, InSnowball = false;
  bool IsInWobble = false;  // after a side contact: the next one is a hit
  bool IsSaveMeInProgress = false, CanMoveInSaveMe = true;
  bool InFever = false;
  bool inSpecialAttack = false;  // with the sword
  bool BossQTETime = false;      // held for a boss's quick-time event
  CrashMode CurrentCrashMode = CrashMode::Normal;
  float startSuperJumpPosY = 0;                          // where the last super jump began
  float RooftopHeight = 0;                               // above 0 on rooftops
  float TransitionUpTime = -1, TransitionDownTime = -1;  // seconds into a passage over the rooftops; -1: none
  std::vector<DynamicTrigger> DynamicTriggers;

  // --- running along walls: what the wall beside the track allows ---
  bool canMoveToWall = false, isOnWall = false;
  bool AscandDone = false, descand = false;  // he has reached its height; he leaves it
  int TargetWallLane = -1;                   // 0 or 2
  float TargetY = 2, TargetCameraHeight = 0;

  engine::Event<> OnFxCrashStarted, OnFxCrashEnded, OnFxFallStarted, OnFxFallEnded, OnHitGround;
  engine::Event<> OnActionUp, OnActionLeft, OnActionRight, OnActionDown;  // a move is carried out

 private:
  using Events = CharacterAnimationEvents;
  void Listen(Events& events, bool on);
  void Reset(engine::Vec3 position, bool withIntro, bool resetSuperjump);
  void SetTimeOnPreviousSpeed(int speed);
  void UpdateMove(float deltaTime);
  void Move(float deltaTime);
  float BodyZ() const;
  void WalkDynamicTriggers();
  bool IsCollisionEnabled() const;
  void FollowRootMotion();
  void SetShadow();
  void OnSnapToCamera(float x, float y, float z);
  engine::Vec3 UpdateSnapToCamera(float deltaTime, engine::Vec3 position);
  void SetCharacterEffectActive(const std::string& effect, bool on);
  void Play(CharacterAction action);
  CameraFollowPlayer& Camera() const;

  // --- moves and lanes ---
  bool Allows(MoveActions move) const { return int(move) & CurrentInputFilter; }
  void ForgetLastMoves();
  void UpdateMoveQueue();
  void HandleSide(bool left);
  void NormalJump(bool left);
  bool CanAnimateLeftOrRight() const;
  bool ChangeLane(bool left);
  void ReverseChangeLane();
  void SetLaneOffset(float step);
  void UpdateChangeLaneMesh();

  // --- speed, jumps, slides, the ground ---
  float GetRunningSpeed(float deltaTime);
  float GetIncreasedSpeed(float speed, float deltaTime);
  void ResetGravityAndInitialSpeed();
  void HandleUp();
  void HandleDownAction();
  void Jump();
  void SlamDown();
  bool CanSlamDown() const { return !AnimateSuperJump && !AnimateCraneJump && !IsKiting && !IsSwinging; }
  void OnGroundHit();
  void OnDisableShockwave() { CanShockwave = false; }
  void ResetDuck();
  void OnDuckStart() { IsDucking = true; }
  void OnDuckEnd();
  void CalculateJumpPosition(float deltaTime);
  void UpdateMoveCollision(float deltaTime);
  void UpdateHeight(float deltaTime);
  void FindGround();
  void TryCheckObstaclesForJumpOver();
  void TryReportJumpOverAndClear();

  // --- contacts ---
  bool Collide(engine::Vec3 previous, engine::Vec3 movement, float deltaTime);
  bool OnCollideCallback(CollidableObject& object, engine::BoxCollider* collider, engine::Hit& hit,
                         engine::Vec3 position, engine::Vec3 direction, CollideDelegateType type);
  CrashMode GetCrashMode(CollidableObject* object);
  bool DetermineWobble(bool right);
  void StartOrExtendWobbleAnimation(bool shakeCamera);
  void UpdateWobbleAnimation();
  void TestRooftopFall();
  void OnGameOver(engine::Event<>& started, bool isQTEFail);
  void OnCrashEnd();
  void OnFallEnd();
  void OnSpecialEventEnd(bool isGameLevel);

  // --- set pieces ---
  void ResetSetPieces();  // a run can end in the midst of one
  void OnTransitionStart();
  void OnTransitionUpEnd();
  void OnCustomTransitionUpEnd(float height);
  void OnTransitionGroundTouch();
  void OnTransitionDownEnd();
  void DisableAnimatedCamera();
  void CalculateSuperJumpPosition(float deltaTime);
  void OnLongJumpEnter();
  void OnLongJumpMidAirThrow();
  void OnLongJumpMidAirBoom();
  void CalculateSwingPosition();
  void OnEndCraneJump();
  void ResetSliding();
  void CalculateKitingPosition(float deltaTime);
  void OnKitingEnd();
  void LeaveKite();
  void ResetKiting();
  void SeeFarFromKite(bool far);
  void CalculateSnowballParameters(float deltaTime);
  void SnowballSpeedup();
  void ExplodeSnowball();
  void OnSnowballEnd();
  void ResetSnowball();
  void StartCharging(float fov, float speedIncrease);
  void StopCharging();
  void TryToReenterCharge();
  void ListenForBrokenCharge(bool on);
  FightAction ChargeAction() const;
  void OverrideFOV(float fov);
  void ResetOverridenFOV();
  void UpdateWallRun();                     // at the end of Move
  void UpdateFeverSprint(float deltaTime);  // towards the enemy, in place of along the lanes

  // --- powers, fights ---
  void OnSuperpowerIntroEnd();
  void OnSuperpowerBurst();
  void OnSuperPowerTunnel();
  void OnSuperpowerForwardEnd();
  void OnSuperpowerBlast();
  void OnSuperpowerTeleportIn();
  void OnSuperpowerTeleportOut();
  void OnSuperpowerEnd();
  void OnSwordEnd();
  void OnFireBallEnd();
  void DamageBossByEvent(float value, const std::string& attack);
  void ResetBossScaleByEvent();
  void OnDonutFloorSmash(bool last);
  void OnTackleAction(int index);
  template <int Index>
  void OnTackleAction() {
    OnTackleAction(Index);
  }
  void OnSmackEnd();
  void OnAttackFeverAction(int index);
  template <int Index>
  void OnAttackFeverAction() {
    OnAttackFeverAction(Index);
  }

  engine::Ref<RunnerController> runnerController;
  engine::Ref<CollisionController> collisionController;
  engine::Ref<FCCharacterController> characterController;  // his figure
  engine::Ref<MainCharacterAnimationController> mainCharacterAnimationController;
  engine::Ref<LevelBlockBehaviour> levelBlockBehaviour;  // under him

  // Authored: a jump reaches its height after its time, seconds. The first pair is for levels.
  float JumpTime = 0.5f, JumpHeight = 2, JetbikeJumpTime = 0.5f, JetbikeJumpHeight = 2;

  engine::Vec3 TargetLanePosition{0};  // of the last reset
  engine::Vec3 CurrentFrameOffset{0};  // the origin moved in this frame
  float LaneWidth = 1.25f;
  float PreviousRootOffset = 0;  // how far his clip had moved him
  int AnalyticsCurrentSpeed = 0;
  double TimeSinceSpeedStart = 0;  // when he began to run at that speed

  // --- moves; the last one counts ---
  MoveActions MoveQueue = MoveActions::None, PreviousMoveAction = MoveActions::None;
  int CurrentInputFilter = All, PausedInputFilter = All;
  bool InputPaused = false, BlockMoveQueue = false;
  bool CanJump = true;                             // not just before he leaves the rooftops
  MoveActions mMoveAction = MoveActions::None;     // that the guide waits for
  MoveActions mCurMoveAction = MoveActions::None;  // of the last half second
  NonReallocatingList<double> MoveResets{20};      // when it is forgotten, by the engine's time
  bool mGuideing = false;                          // no other move counts
  engine::Vec3 mTriggerPos{0};

  // --- lanes ---
  int CurrentLaneIndex = 1;  // whose middle his x is counted from
  float LaneOffset = 0, PreviousLaneOffset = 0, LaneOffsetProgress = 1, PreviousLaneOffsetProgress = 1;
  bool JumpingLeft = false, PreviousJumpedLeft = false, PreviousJumpedRight = false;
  int ChangeLaneIndex = 0, ChangeLaneHitIndex = 0;  // the change that a side contact has turned back

  // --- speed ---
  float PreviousStageDataRunningSpeed = -1;
  bool IncreasedSpeed = false, ResetSpeedOnLanding = false;
  float SpeedIncrease = 0, SpeedIncreaseDelay = 0;  // the delay in seconds, left
  bool ShouldEnableSuperSpeedTunnel = false, SuperSpeedTunnelEnabled = false;
  bool LerpEventEnd = false;
  float LerpSpeedEventEnd = 1, LerpAmountEventEnd = 0;

  // --- jumps, slides ---
  bool WasJumpTriggeredThisFrame = false, SlammedDown = false, CanShockwave = true;
  float AirPosition = 0, JumpSpeed = 0, Gravity = 0, InitialJumpSpeed = 0;
  float GravityAcceleration = 0, AdditionalFixedGroundGravity = 0;  // off the edge of something; down a rope, a frame
  float DuckStartTime = -1000;
  bool CollisionInDuck = false;
  std::vector<uint32_t> SlideUnderObstacles;  // ids
  std::vector<engine::Ref<CollidableObject>> JumpOverObjects, ObjectsJumpedFrom;
  bool ShouldCheckForJumpOver = false, DidRemoveTakeOffObjects = false;

  // --- contacts ---
  engine::Vec3 HitNormal{0};
  float WobbleTime = 0, GodTimer = 0;  // seconds into the wobble; left of the protection after a hit
  bool FallenDown = false;
  bool IsSpecialGameOverTriggered = false, endsLevel_ = false;  // at the end of the save-me; not that of an event

  // --- set pieces ---
  engine::Vec3 TransitionStartPosition{0}, TransitionEndPosition{0};
  bool RealSuperJump = false;  // with its own camera
  engine::Curve SuperJumpCurve;
  float SuperJumpDistance = 0, SuperJumpPercentage = 0, SuperJumpDuration = 0;  // progress 0 to 1; seconds left
  float SuperJumpStartPosition = 0;                                             // height
  engine::Ref<engine::SceneObject> SwingTransform;
  bool AnimateKiting = false;  // until its last clip ends
  KitingState KiteState = KitingState::None;
  engine::Curve KiteAscendingCurve = engine::Curve::EaseInOut(0, 0, 1, 1);
  float KiteHeightChangeSpeed = 0.05f;  // shares of the way for each unit that he runs
  float StartingKiteAirPosition = 0, PreviousKiteAirPosition = 0, TargetKiteAirPosition = 0;
  float KiteHeightOffsetProgress = 0;
  bool SnowballExploding = false;
  float SnowballDuration = 0, SnowballSpeedupTimer = 0;  // seconds left

  // --- powers ---
  float SuperPowerTime = -1;  // seconds into it; -1: none
  bool InSuperPowerIntro = false, IsSuperPowerDoubleSpeed = false;
  bool AnimateKunaiAbility = false;

  // --- pulled to a point before the camera ---
  bool IsSnappingToCamera = false;
  engine::Vec3 SnapToCameraOffset{0};
  float SnapToCameraBlend = 0;
};

}  // namespace game
