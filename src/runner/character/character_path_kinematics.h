#pragma once
#include <memory>
#include <vector>

#include "engine/geometry/curve.h"
#include "engine/geometry/physics.h"
#include "engine/objects/component.h"
#include "runner/character/enums.h"
#include "runner/character/lock.h"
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
class CharacterAnimationEvents;
class SetPieces;
struct QteCallbacks;

// Moves the hero along the three lanes of the track: his speed, the queue of his moves, jumps and slides, and what
// happens when he runs into something. It computes positions; his figure follows in the late step. The run controller
// steps it. Kites, ropes, rooftops and the like are objects of their own, in set_pieces/.
//
//   character_path_kinematics.cpp          the run and its frame step
//   character_path_kinematics_moves.cpp    moves and lanes, the guide
//   character_path_kinematics_jumps.cpp    speed, jumps, slides, the ground
//   character_path_kinematics_hits.cpp     contacts, hits, crashes, save-me
//   character_path_kinematics_special.cpp  the way into set pieces and out of them
//   character_path_kinematics_powers.cpp   superpower, weapons, boss fights, fever
class CharacterPathKinematics : public engine::Component {
 public:
  static constexpr int All = 15;  // the filter that lets every move through

  CharacterPathKinematics();
  ~CharacterPathKinematics() override;
  void Describe(engine::Fields&) override;
  void Init();
  void SetCharacter(CharacterInstance* character);
  void StartRun(engine::Vec3 position, bool withIntro);
  void EndRun();
  void OnIntroEnd();
  void EnterGameOnInroEnd() { OnIntroEnd(); }
  void ResetToStartPosition();  // stops whatever he is doing and allows every move; he stays where he is
  void OnUpdate(float deltaTime);
  void OnLateUpdate();
  void Pause(bool pause);  // pauses the looping sounds of his clips
  // He alone moves slower or faster than the run's clock: 1 is its pace.
  void SetDeltaTimeSlowDown(float scale) { DeltaTimeScale = scale; }
  void ResumeDeltaTime() { DeltaTimeScale = 1; }
  void OffsetCharacterOnStartForSeconds(float seconds) { UpdateMove(seconds); }  // as if he had run that long already

  // --- the track under him ---
  void OffsetTo000(engine::Vec3 offset);  // the whole world has been moved by that offset
  void SetInitialPathMesh(LevelBlockBehaviour& block);
  void SetNextPathMesh(LevelBlockBehaviour& block);
  void EnqueueDynamicTrigger(const DynamicTrigger& trigger);
  void ClearDynamicTriggers() { DynamicTriggers.clear(); }
  // To the next trigger of that type; the largest float when there is none.
  float DistanceToDynamicTrigger(DynamicTriggerTypes type) const;

  // --- moves; lanes are 0 to 2 from the left ---
  void QueueMoveAction(MoveActions move, bool canQueue);  // canQueue: accept it even while another move is running
  void SetAllowedInputFilter(int filter) { CurrentInputFilter = PausedInputFilter = filter; }
  void ClearAllowedInputFilter() { SetAllowedInputFilter(All); }
  void ResetInput();
  void PauseInput();
  void ResumeInput();
  void ClearInputQueue() { MoveQueue = MoveActions::None; }
  void PositionCharacterOnLane(int lane);  // without a sideways motion
  void AnimateCharacterToMiddleLane() { PositionCharacterOnLane(1); }
  void StandOnMiddleLane();  // at once
  void HandleUpAction();     // a swipe up that skips the queue
  bool IsInTheAir() const;
  bool IsInMoveAnimation() const { return IsInTheAir() || ChangingLane || !CanDuck(); }
  bool CanDuck() const;
  void OnDuckStart() { IsDucking = true; }  // his clips say when a slide begins and ends
  void OnDuckEnd();
  // The x of a lane next to the one at x.
  float GetRandomDifferentLaneXPos(float x) const;
  void JumpToRandomFreeLane();  // into another lane than his, whatever he was doing

  // --- the guide within a run ---
  void OnlyRecActions(MoveActions move, bool force);  // waits for that move; if forced, all others are ignored
  void SetGuide() { mGuideing = true; }
  void ResetGuide() { mGuideing = false; }
  // Where the guide's trigger stands, for its report.
  void TriggerPos(engine::Vec3 position) { mTriggerPos = position; }
  MoveActions GetPreviousAction() const { return mCurMoveAction; }  // None after half a second

  // --- speed ---
  // Adds the amount to his speed after the delay, in seconds, until ResetIncreasedSpeed.
  void IncreaseSpeed(float amount, float delay, bool enableTunnel);
  void ResetIncreasedSpeed();
  bool IsSpeedIncreased() const { return IncreasedSpeed; }
  void ShowSpeedTunnel();  // until ResetIncreasedSpeed
  // Slows him to a stop at the end of a level or event. At rate 1 that takes at most a second.
  void LerpSpeedOfCharacterToPause(float rate);
  void ResetJump(bool resetSuperjump);

  // --- hits ---
  // All hits come here: what protects him takes them, else his health, else his run is over. Only falls and a boss's
  // swipes that he misses end it whatever he has.
  void HandleCharacterHit(engine::Vec3 lastSafePosition, bool clearsObstacles, int attack);
  void OnCrashStart();
  void OnCrashEnd();                               // his crash clip is over
  void DefeatCharacter(CollidableObject& object);  // as if he had crashed into that
  void FallDown(CrashMode mode);
  void MakeCharacterCrash(bool isQTEFail);  // a boss ends the run, whatever his health
  void OnSaveMe(engine::Vec3 position, CrashMode mode);
  void OnSaveMeWithKite(engine::Vec3 position);
  void OnSaveMeEnd();
  void ResetWobble();
  void TriggerEndOfSpecialEvent(bool isGameLevel);  // ends the run as won; during a save-me, once that is over

  // --- set pieces: one ends before the next begins; distances and heights in units, fields of view in degrees ---
  void AddRooftopTransition(bool intro, engine::Vec3 end);  // intro: up onto the rooftops, else down from them
  void SuperJump(engine::Vec3 start, const engine::Curve& heights, float distance, bool shockwaveOnLand,
                 bool resetSpeedOnLand, bool animateCamera);
  void AnticipateSuperJump();  // he crouches for it, unless he is in one or in a save-me
  void StartSwing(engine::SceneObject& joint);
  void ReleaseSwing();  // he still hangs, but accepts moves again
  void EndSwing();
  void StartSliding(float slidingFOV, float speedIncreaseDelay, float speedIncreaseAmount);  // down a rope
  void StopSliding();
  void StartKiting(float speedIncrease, float speedIncreaseDelay);
  void StopKiting();
  void OnKiteReleased();
  void StartSnowball(float duration);
  float ChargeDistance() const { return RunningSpeed * 2.45f; }  // before what he charges through
  // No charge begins while something carries him.
  void StartCheckpointCharge(float fov, float speedIncrease);
  void TriggerImpactAnimation();
  void EndCheckpointCharge();
  void StartSnowpileCharge(float fov, float speedIncrease);
  void EndSnowpileCharge() { EndCheckpointCharge(); }
  // A wall beside that lane can be run along: a swipe towards it takes him so high, and the camera, too.
  void OfferWall(int lane, float height, float cameraHeight);
  void LeaveWall();
  void EndSetPieces();  // the track is gone, and with it the triggers that would have ended them
  void DisableAnimatedCamera();

  bool IsSwinging() const;  // from a crane's hook
  bool IsKiting() const;
  bool IsSliding() const;  // down a rope
  bool InSnowball() const;
  bool canMoveToWall() const;  // there is one
  bool isOnWall() const;
  float TransitionUpTime() const;    // seconds into the climb onto the rooftops; -1 outside it
  float TransitionDownTime() const;  // seconds into the drop from them; -1 outside it
  float startSuperJumpPosY() const;  // the height at which the last super jump began

  // --- powers, fights ---
  void StartSuperPower();
  void ResetSuperpower();
  void EnableSuperpowerDoubleSpeed(bool on) { IsSuperPowerDoubleSpeed = on; }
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
  bool CanFeverSprint() const;  // he is in a fever and has an enemy to sprint at
  void SetFightAction(FightAction action, bool force);
  bool IsFightActionState() const { return true; }
  void AttackSprint(bool ahead);  // ahead: the enemy is in his lane, else beside him
  void MovingAttack() { AttackSprint(true); }
  void DirectAttack() { AttackSprint(false); }
  void FeverAttack(bool left);
  void RegisterQteAction(const QteCallbacks& callbacks);
  void UnRegisterQteAction();
  void RegisterBossDefaultEndAction(const engine::Delegate<void()>& callback);
  void UnRegisterBossDefaultEndAction();
  // After a boss's quick-time event: the camera watches for the clip's seconds, and blends back in the last of them.
  void StartLandingAfterQTE(float clipLength, float blendDuration);

  // --- where he is ---
  engine::Vec3 WorldSpacePosition{0};
  engine::Vec3 PreviousWorldSpacePosition{0};  // before this frame's step
  engine::Vec3 CurrentLanePosition{0};         // the point of the road below him
  engine::Vec3 GroundWorldSpacePosition{0};    // the point of the nearest surface below him, such as a cart's roof
  engine::Quat WorldspaceRotation = engine::kNoRotation;
  float RunningSpeed = 0, CurrentSpeed = 2.5f;  // units a second
  int CurrentLane = 1;                          // during a change of lanes, the one he goes to

  // --- what he does ---
  MotionState CurrentRunnerState = MotionState::Running;
  bool GameOver = false;
  Lockable CanMove{true};   // false: he stands, while the run goes on
  Lockable GodMode{false};  // nothing can hurt him
  bool IsDucking = false, ChangingLane = false;
  bool IsOnGround = false, IsNearGround = false, IsOnRamp = false;
  bool AnimateJump = false, AnimateSuperJump = false, AnimateCraneJump = false;  // the kind of jump he is in
  bool WasJumpTriggeredThisFrame = false;
  float AirPosition = 0;    // his height during any jump, swing or flight
  bool IsInWobble = false;  // he has brushed something's side; a second such contact is a hit
  bool IsSaveMeInProgress = false;
  bool CanMoveInSaveMe = true;  // false on or just before rooftops, where he stands until he is up again
  bool InFever = false;
  bool inSpecialAttack = false;  // he strikes a boss with the sword
  bool BossQTETime = false;      // he stands still for a boss's quick-time event
  CrashMode CurrentCrashMode = CrashMode::Normal;
  float RooftopHeight = 0;                      // the height of the rooftops that he is on; 0 on the road
  std::vector<DynamicTrigger> DynamicTriggers;  // points ahead at which something happens, nearest first

  engine::Ref<RunnerController> runnerController;
  engine::Ref<FCCharacterController> characterController;  // his figure
  engine::Ref<MainCharacterAnimationController> mainCharacterAnimationController;

  // --- authored ---
  float JumpTime = 0.5f, JumpHeight = 2;                // in levels: seconds to the top of a jump, and its height
  float JetbikeJumpTime = 0.5f, JetbikeJumpHeight = 2;  // the same in all other runs
  engine::Curve KiteAscendingCurve = engine::Curve::EaseInOut(0, 0, 1, 1);
  float KiteHeightChangeSpeed = 0.05f;  // the share of a kite's climb or descent that is done for each unit he runs

  engine::Event<> OnFxCrashStarted, OnFxCrashEnded, OnFxFallStarted, OnFxFallEnded, OnHitGround;
  engine::Event<> OnActionUp, OnActionLeft, OnActionRight, OnActionDown;  // raised when he carries out the move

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
  bool CanSlamDown() const { return !AnimateSuperJump && !AnimateCraneJump && !IsKiting() && !IsSwinging(); }
  void OnGroundHit();
  void OnDisableShockwave() { CanShockwave = false; }
  void ResetDuck();
  void CalculateJumpPosition(float deltaTime);
  void EndFlight();
  void UpdateMoveCollision(float deltaTime);
  void UpdateHeight(float deltaTime);
  void FindGround();
  void TryCheckObstaclesForJumpOver();
  void TryReportJumpOverAndClear();

  // --- contacts ---
  bool Collide(engine::Vec3 previous, engine::Vec3 movement, float deltaTime);
  bool OnCollideCallback(CollidableObject& object, engine::BoxCollider* collider, engine::Hit& hit,
                         engine::Vec3 position, engine::Vec3 direction, CollideDelegateType type);
  bool WardsOff();
  CrashMode GetCrashMode(CollidableObject* object);
  bool DetermineWobble(bool right);
  void StartOrExtendWobbleAnimation(bool shakeCamera);
  void UpdateWobbleAnimation();
  void TestRooftopFall();
  void OnGameOver(engine::Event<>& started, bool isQTEFail);
  void OnFallEnd();
  void OnSpecialEventEnd(bool isGameLevel);

  // --- set pieces ---
  void ResetSetPieces();  // ends the one that is under way, if any
  bool IsCarried() const;
  void UpdateFeverSprint(float deltaTime);  // moves him towards the enemy instead of along his lane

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

  std::unique_ptr<SetPieces> pieces_;
  engine::Ref<CollisionController> collisionController;
  engine::Ref<LevelBlockBehaviour> levelBlockBehaviour;  // the block under him

  engine::Vec3 TargetLanePosition{0};  // where the last reset put him
  engine::Vec3 CurrentFrameOffset{0};  // how far the origin moved in this frame
  float LaneWidth = 1.25f;
  float PreviousRootOffset = 0;    // how far his clip had moved him by the last frame
  int AnalyticsCurrentSpeed = 0;   // the speed step whose time is being counted for the run's report
  double TimeSinceSpeedStart = 0;  // the engine's time at which that step began
  float DeltaTimeScale = 1;

  // --- moves ---
  MoveActions MoveQueue = MoveActions::None;  // holds one move: a newer one replaces it
  MoveActions PreviousMoveAction = MoveActions::None;
  int CurrentInputFilter = All;  // the bits of the moves that are allowed
  int PausedInputFilter = All;   // what ResumeInput restores
  bool InputPaused = false;
  bool CanJump = true;  // false just before he leaves the rooftops

  // --- the guide ---
  MoveActions mMoveAction = MoveActions::None;     // the move that it waits for
  MoveActions mCurMoveAction = MoveActions::None;  // his last move, for half a second
  NonReallocatingList<double> MoveResets{20};      // the engine's times at which that is forgotten
  bool mGuideing = false;                          // only the awaited move is accepted
  engine::Vec3 mTriggerPos{0};

  // --- lanes ---
  int CurrentLaneIndex = 1;                                      // during a change of lanes, the one he comes from
  float LaneOffset = 0, PreviousLaneOffset = 0;                  // his x, counted from that lane's middle
  float LaneOffsetProgress = 1, PreviousLaneOffsetProgress = 1;  // of the change, 0 to 1
  bool JumpingLeft = false, PreviousJumpedLeft = false, PreviousJumpedRight = false;
  int ChangeLaneIndex = 0;     // counts his changes of lanes
  int ChangeLaneHitIndex = 0;  // the last one that a side contact turned back; none is turned back twice

  // --- speed ---
  float PreviousStageDataRunningSpeed = -1;
  bool IncreasedSpeed = false;
  float SpeedIncrease = 0;
  float SpeedIncreaseDelay = 0;  // seconds until the increase applies
  bool ShouldEnableSuperSpeedTunnel = false, SuperSpeedTunnelEnabled = false;
  bool LerpEventEnd = false;  // he slows to a stop, because the level or event is over
  float LerpSpeedEventEnd = 1;
  float LerpAmountEventEnd = 0;  // 0 at full speed, 1 standing

  // --- jumps, slides ---
  bool SlammedDown = false, CanShockwave = true;
  float JumpSpeed = 0, Gravity = 0, InitialJumpSpeed = 0;
  float GravityAcceleration = 0;  // his vertical speed after running off an edge
  float DuckStartTime = -1000;
  bool CollisionInDuck = false;
  std::vector<uint32_t> SlideUnderObstacles;  // the ids of those passed in this slide
  std::vector<engine::Ref<CollidableObject>> JumpOverObjects, ObjectsJumpedFrom;
  bool ShouldCheckForJumpOver = false, DidRemoveTakeOffObjects = false;

  // --- contacts ---
  engine::Vec3 HitNormal{0};
  float WobbleTime = 0;   // seconds since the last side contact
  float GodTimer = 0;     // seconds left of the protection after a hit
  Lock protection_;       // for that time
  Lock stands_, swipes_;  // while he gets up where he can't run, and while he strikes with the sword
  bool FallenDown = false;
  bool IsSpecialGameOverTriggered = false;  // he won during a save-me: the run ends when that is over
  bool endsLevel_ = false;                  // what he won is a level, not an event

  // --- powers ---
  float SuperPowerTime = -1;  // seconds into the superpower; -1 outside it
  bool InSuperPowerIntro = false, IsSuperPowerDoubleSpeed = false;
  bool AnimateKunaiAbility = false;

  // --- a clip can pull his figure to a point before the camera ---
  bool IsSnappingToCamera = false;
  engine::Vec3 SnapToCameraOffset{0};
  float SnapToCameraBlend = 0;
};

}  // namespace game
