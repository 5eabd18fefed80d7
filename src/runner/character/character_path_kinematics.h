#pragma once
#include <memory>
#include <vector>

#include "engine/geometry/curve.h"
#include "engine/geometry/physics.h"
#include "engine/objects/component.h"
#include "runner/character/enums.h"
#include "runner/character/hero_hits.h"
#include "runner/character/hero_powers.h"
#include "runner/character/lock.h"
#include "runner/character/motion/figure_motion.h"
#include "runner/character/motion/lanes.h"
#include "runner/character/motion/obstacles_passed.h"
#include "runner/character/motion/pace.h"
#include "runner/character/motion/swipes.h"
#include "runner/character/motion/triggers_ahead.h"
#include "runner/character/save_me.h"
#include "runner/core/collision/collision_cache.h"

namespace game {

class CharacterInstance;
class CollisionController;
class FCCharacterController;
class LevelBlockBehaviour;
class MainCharacterAnimationController;
class RunnerController;
class CharacterAnimationEvents;
class SetPieces;
struct QteCallbacks;

// What a super jump brings beside its height.
struct Leap {
  bool shockwaveOnLand = false;
  bool resetsSpeed = false;   // at its end: he jumps off what has sped him up
  bool hasOwnCamera = false;  // that of his clip
};

// Moves the hero along the three lanes of the track. It computes positions; his figure follows in the late step. The
// run controller steps it. It knows where he is, how he jumps and slides, and what happens when he runs into something;
// the rest it hands to objects of its own:
//
//   motion/                     which of the player's moves count, his way from lane to lane, his speed, what he passed
//   set_pieces/                 kites, ropes, rooftops and the like: one at a time
//   hero_hits.h, save_me.h      what hits cost him, and how he gets up after a crash
//   hero_powers.h               his superpower and weapons
//
// What stays here stands in five files:
//
//   character_path_kinematics.cpp  his run, the track under him, and his step in each frame
//   …_moves.cpp                    what he does at a swipe
//   …_jumps.cpp                    his speed, jumps and slides, and the ground
//   …_hits.cpp                     what he runs into, the end of his run, and a second life
//   …_special.cpp                  the way into set pieces and out of them
class CharacterPathKinematics : public engine::Component {
 public:
  static constexpr int All = Swipes::All;

  CharacterPathKinematics();
  ~CharacterPathKinematics() override;
  void Describe(engine::Fields&) override;
  void OnDestroy() override { SetCharacter(nullptr); }  // his clips go on, in the hub
  void Init();
  void SetCharacter(CharacterInstance* character);
  void StartRun(engine::Vec3 position, bool withIntro);
  void EndRun();
  void OnIntroEnd();
  void EnterGameOnInroEnd() { OnIntroEnd(); }
  void ResetToStartPosition();  // stops whatever he is doing and allows every move; he stays where he is
  void Restart();               // the same, but it opens no input that is paused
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
  void EnqueueDynamicTrigger(const DynamicTrigger& trigger) { ahead_.Add(trigger); }
  void ClearDynamicTriggers() { ahead_.Clear(); }
  // To the next trigger of that type; the largest float when there is none.
  float DistanceToDynamicTrigger(DynamicTriggerTypes type) const { return ahead_.Distance(type); }
  size_t DynamicTriggers() const { return ahead_.Count(); }  // how many are ahead

  // --- moves; lanes are 0 to 2 from the left ---
  // canQueue: accept it even while another move is running
  void QueueMoveAction(MoveActions move, bool canQueue) { moves_.Queue(move, canQueue); }
  void SetAllowedInputFilter(int filter) { moves_.Allow(filter); }
  void ClearAllowedInputFilter() { moves_.Allow(All); }
  void ResetInput() { moves_.Reset(); }
  void PauseInput() { moves_.Pause(); }
  void ResumeInput() { moves_.Resume(); }
  void ClearInputQueue() { moves_.Clear(); }
  void PositionCharacterOnLane(int lane);  // without a sideways motion
  void AnimateCharacterToMiddleLane() { PositionCharacterOnLane(1); }
  void StandOnMiddleLane();  // at once
  void HandleUpAction();     // a swipe up that skips the queue
  bool IsInTheAir() const;
  bool IsInMoveAnimation() const { return IsInTheAir() || ChangingLane() || !CanDuck(); }
  bool ChangingLane() const { return lanes_.IsChanging(); }
  bool CanDuck() const;
  void OnDuckStart() { IsDucking = true; }  // his clips say when a slide begins and ends
  void OnDuckEnd();
  // The x of a lane next to the one at x.
  float GetRandomDifferentLaneXPos(float x) const { return lanes_.RandomOther(x); }
  void JumpToRandomFreeLane();  // into another lane than his, whatever he was doing

  // --- the guide within a run ---
  // Waits for that move; if forced, all others are ignored.
  void OnlyRecActions(MoveActions move, bool force) { moves_.OnlyRecActions(move, force); }
  void SetGuide() { moves_.SetGuide(true); }
  void ResetGuide() { moves_.SetGuide(false); }
  // Where the guide's trigger stands, for its report.
  void TriggerPos(engine::Vec3 position) { moves_.GuidesPlace = position; }
  MoveActions GetPreviousAction() const { return moves_.Last(); }  // None after half a second

  // --- speed ---
  // Adds the amount to his speed after the delay, in seconds, until ResetIncreasedSpeed.
  void IncreaseSpeed(float amount, float delay, bool enableTunnel) { pace_.Increase(amount, delay, enableTunnel); }
  void ResetIncreasedSpeed() { pace_.ResetIncrease(); }
  bool IsSpeedIncreased() const { return pace_.IsIncreased(); }
  void ShowSpeedTunnel() { pace_.ShowTunnel(); }  // until ResetIncreasedSpeed
  // Slows him to a stop at the end of a level or event. At rate 1 that takes at most a second.
  void LerpSpeedOfCharacterToPause(float rate) { pace_.SlowToAStop(rate); }
  void ResetJump(bool resetSuperjump);

  // --- hits ---
  // All hits come here: what protects him takes them, else his health, else his run is over. Only falls and a boss's
  // swipes that he misses end it whatever he has.
  void HandleCharacterHit(engine::Vec3 lastSafePosition, bool clearsObstacles, int attack) {
    hits_.Handle(lastSafePosition, clearsObstacles, attack);
  }
  bool IsInWobble() const { return hits_.IsInWobble(); }  // he has brushed something's side; the next one is a hit
  void OnCrashStart();
  void OnCrashEnd();                               // his crash clip is over
  void DefeatCharacter(CollidableObject& object);  // as if he had crashed into that
  void FallDown(CrashMode mode);
  void MakeCharacterCrash(bool isQTEFail);  // a boss ends the run, whatever his health
  void OnSaveMe(engine::Vec3 position, CrashMode mode);
  void OnSaveMeWithKite(engine::Vec3 position);
  void OnSaveMeEnd() { saveMe_.End(); }
  bool IsSaveMeInProgress() const { return saveMe_.IsInProgress(); }
  bool CanMoveInSaveMe() const { return saveMe_.CanMove(); }
  void ResetWobble() { hits_.ResetWobble(); }
  void TriggerEndOfSpecialEvent(bool isGameLevel);  // ends the run as won; during a save-me, once that is over

  // --- set pieces: one ends before the next begins; distances and heights in units, fields of view in degrees ---
  void AddRooftopTransition(bool intro, engine::Vec3 end);  // intro: up onto the rooftops, else down from them
  void SuperJump(engine::Vec3 start, const engine::Curve& heights, float distance, const Leap& leap);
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
  bool HangsOn() const;     // to it, with both hands: no move counts
  bool IsKiting() const;
  bool IsSliding() const;  // down a rope
  bool InSnowball() const;
  bool canMoveToWall() const;  // there is one
  bool isOnWall() const;
  bool AscandDone() const;           // he has climbed it
  float TransitionUpTime() const;    // seconds into the climb onto the rooftops; -1 outside it
  float TransitionDownTime() const;  // seconds into the drop from them; -1 outside it
  float TransitionEndHeight() const;
  float startSuperJumpPosY() const;  // the height at which the last super jump began

  // --- powers, fights ---
  void StartSuperPower() { powers_.StartSuperPower(); }
  void ResetSuperpower() { powers_.ResetSuperpower(); }
  void EnableSuperpowerDoubleSpeed(bool on) { powers_.EnableDoubleSpeed(on); }
  void StartKunaiAbility() { powers_.SetKunaiAbility(true); }
  void ResetKunaiAbility() { powers_.SetKunaiAbility(false); }
  void StartKunaiSpecialAbility() { powers_.SetKunaiSpecialAbility(true); }
  void ResetKunaiSpecialAbility() { powers_.SetKunaiSpecialAbility(false); }
  void StartSwordAbility() { powers_.StartSwordAbility(); }
  void ResetSwordAbility() { powers_.ResetSwordAbility(); }
  void StartFireBallAbility() { powers_.StartFireBallAbility(); }
  void OnFireBallStart() { powers_.OnFireBallStart(); }
  void ResetFireBallAbility() { powers_.ResetFireBallAbility(); }
  void StartPortalIntro() { powers_.StartPortalIntro(); }
  void TriggerFever();
  bool CanFeverSprint() const;  // he is in a fever and has an enemy to sprint at
  void SetFightAction(FightAction action, bool force) { powers_.SetFightAction(action, force); }
  bool IsFightActionState() const { return true; }
  // ahead: the enemy is in his lane, else beside him
  void AttackSprint(bool ahead) { FeverAttack((CurrentLane != 0) == ahead); }
  void MovingAttack() { AttackSprint(true); }
  void DirectAttack() { AttackSprint(false); }
  void FeverAttack(bool left) { powers_.FeverAttack(left); }
  void RegisterQteAction(const QteCallbacks& callbacks) { powers_.SetQteActions(callbacks); }
  void UnRegisterQteAction() { powers_.ClearQteActions(); }
  void RegisterBossDefaultEndAction(const engine::Delegate<void()>& callback) {
    powers_.SetBossDefaultEndAction(callback);
  }
  void UnRegisterBossDefaultEndAction() { powers_.SetBossDefaultEndAction({}); }
  // After a boss's quick-time event: the camera watches for the clip's seconds, and blends back in the last of them.
  void StartLandingAfterQTE(float clipLength, float blendDuration) {
    powers_.StartLandingAfterQTE(clipLength, blendDuration);
  }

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
  bool IsDucking = false;
  bool IsOnGround = false, IsNearGround = false, IsOnRamp = false;
  bool AnimateJump = false, AnimateSuperJump = false, AnimateCraneJump = false;  // the kind of jump he is in
  bool WasJumpTriggeredThisFrame = false;
  float AirPosition = 0;  // his height during any jump, swing or flight
  bool InFever = false;
  bool inSpecialAttack = false;  // he strikes a boss with the sword
  bool BossQTETime = false;      // he stands still for a boss's quick-time event
  CrashMode CurrentCrashMode = CrashMode::Normal;
  float RooftopHeight = 0;  // of those that he is on, and half a box of his above them; 0 on the road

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
  void UpdateMove(float deltaTime);
  void Move(float deltaTime);
  void WalkDynamicTriggers();
  bool IsCollisionEnabled() const;
  void OnSnapToCamera(float x, float y, float z) { figure_.SnapToCamera({x, y, z}); }
  void Play(CharacterAction action);

  // --- moves ---
  void UpdateMoveQueue();
  void HandleSide(bool left);
  bool CanAnimateLeftOrRight() const;
  void HandleUp();
  void HandleDownAction();

  // --- speed, jumps, slides, the ground ---
  float GetRunningSpeed(float deltaTime);
  void ResetGravityAndInitialSpeed();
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

  // --- contacts ---
  bool Collide(engine::Vec3 previous, engine::Vec3 movement, float deltaTime);
  bool OnCollideCallback(CollidableObject& object, engine::BoxCollider* collider, engine::Hit& hit,
                         engine::Vec3 position, engine::Vec3 direction, CollideDelegateType type);
  CrashMode GetCrashMode(CollidableObject* object);
  void TestRooftopFall();
  void OnGameOver(engine::Event<>& started, bool isQTEFail);
  void OnFallEnd();
  void OnSpecialEventEnd(bool isGameLevel);

  // --- set pieces ---
  void ResetSetPieces();  // ends the one that is under way, if any
  bool IsCarried() const;

  std::unique_ptr<SetPieces> pieces_;
  HeroPowers powers_{*this};
  HeroHits hits_{*this};
  SaveMe saveMe_{*this};
  Swipes moves_{*this};
  Lanes lanes_{*this};
  Pace pace_;
  ObstaclesPassed passed_;
  TriggersAhead ahead_{*this};
  FigureMotion figure_{*this};

  engine::Ref<CollisionController> collisionController;
  engine::Ref<LevelBlockBehaviour> levelBlockBehaviour;  // the block under him

  engine::Vec3 TargetLanePosition{0};  // where the last reset put him
  float DeltaTimeScale = 1;
  bool CanJump = true;  // false just before he leaves the rooftops

  // --- jumps, slides ---
  bool SlammedDown = false, CanShockwave = true;
  float JumpSpeed = 0, Gravity = 0, InitialJumpSpeed = 0;
  float GravityAcceleration = 0;  // his vertical speed after running off an edge
  float DuckStartTime = -1000;

  bool FallenDown = false;
};

}  // namespace game
