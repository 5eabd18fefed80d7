// How fast the hero runs, his jumps and slides, and what he stands on.
#include "runner/character/character_path_kinematics.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/set_pieces/set_pieces.h"
#include "runner/core/collision/collision_controller.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/rz_game_manager.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/stage_data.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/track/obstacles/collidable_object.h"
#include "shell/main.h"

namespace game {

using engine::Lerp;
using engine::Vec3;

namespace {
// Negative because it is added to the vertical speed: after half a second off an edge he falls at
// 10 units a second.
constexpr float kFall = -20;          // acceleration off the edge of something
constexpr float kSlamDownSpeed = 5;   // he comes down at least so fast
constexpr float kNearGround = 0.25f;  // he may jump again
constexpr float kDuckTimeout = 0.3f;  // seconds between slides
}  // namespace

// --- speed ---

float CharacterPathKinematics::GetRunningSpeed(float deltaTime) {
  // Returning here also leaves pace_ unstepped, so the stage's speed-up does not advance during a
  // boss QTE or before a block has its data.
  if (!levelBlockBehaviour || !levelBlockBehaviour->stageData || BossQTETime) return 0;
  const float speed = float(levelBlockBehaviour->stageData->PlayerSpeed);
  if (pace_.StepStage(speed) && runnerController->runnerUiController)
    runnerController->runnerUiController->PlayNandutishengUIEF();
  // The order sets the priority: slowing to a stop beats a power's factor, and a factor other than
  // 1 beats both the gradual increase and the rooftop speed. StepIncrease is not called while
  // either of the first two applies.
  if (pace_.SlowsToAStop()) return pace_.StepSlowing(speed);
  if (powers_.SpeedFactor() != 1) return speed * powers_.SpeedFactor();
  return TransitionUpTime() < 0 ? pace_.StepIncrease(speed, deltaTime) : pieces_->rooftops.Speed(RunningSpeed);
}

// --- jumps ---

bool CharacterPathKinematics::IsInTheAir() const {
  // A TransitionDownTime below 0 means no descent from the rooftops is running, so 0 already
  // counts as being in the air.
  return AnimateJump || AnimateSuperJump || AnimateCraneJump || IsSwinging() || IsKiting() || TransitionDownTime() >= 0;
}

// Solves for a jump that peaks at the given height after the given time. With height 2 and time
// 0.5 the speed is 8 and Gravity is -16, so after 0.5 seconds he is at 8 * 0.5 - 8 * 0.25 = 2, and
// back at his starting height after 1 second.
void CharacterPathKinematics::ResetGravityAndInitialSpeed() {
  const bool level = Main::Instance().RZGameMgr->IsLevelRunnerType();
  const float height = level ? JumpHeight : JetbikeJumpHeight, time = level ? JumpTime : JetbikeJumpTime;
  InitialJumpSpeed = 2 * height / time;
  Gravity = -InitialJumpSpeed / time;
}

void CharacterPathKinematics::HandleUp() {
  if (CurrentRunnerState == MotionState::Snowballing) return pieces_->snowball.Push();
  if (CurrentRunnerState == MotionState::Kiting) return;
  // An early swipe waits instead of being lost. Changing lanes waives the test for being in the
  // air, but he must still be near the ground.
  if (!IsNearGround || (IsInTheAir() && !ChangingLane())) return moves_.Wait(MoveActions::Up);
  Jump();
  OnActionUp();
}

void CharacterPathKinematics::Jump() {
  pieces_->Land();
  // The second flag stops UpdateMoveCollision from taking ground contact in the take-off frame for
  // a landing, which would cancel the jump at once.
  AnimateJump = WasJumpTriggeredThisFrame = true;
  // UpdateHeight copies AirPosition into his height while he is in the air, so it has to start
  // from where he stands or he would snap to another height.
  AirPosition = WorldSpacePosition.y;
  JumpSpeed = InitialJumpSpeed;
  Play(CharacterAction::Jump);
  mainCharacterAnimationController->SetJumpType(JumpType::Normal);
}

void CharacterPathKinematics::CalculateJumpPosition(float deltaTime) {
  // The half step of gravity makes the arc the same at any frame rate, provided the position is
  // moved before the speed changes. At speed 8 and Gravity -16, two frames of 0.25 seconds raise
  // him by 1.5 and then 0.5, exactly the peak of 2.
  AirPosition += (JumpSpeed + Gravity * deltaTime * 0.5f) * deltaTime;
  JumpSpeed += Gravity * deltaTime;
  // A jump from height 0 has not left the ground in a frame without time, and must not end there.
  if (deltaTime > 0 && AirPosition <= 0) EndFlight();
}

void CharacterPathKinematics::EndFlight() {
  // Has to come before ResetJump, which clears the SlammedDown and AnimateSuperJump flags that the
  // shockwave depends on.
  OnGroundHit();
  ResetJump(true);
}

void CharacterPathKinematics::SlamDown() {
  SlammedDown = true;
  // A rise at 6 turns into a fall at 5, while a fall at 9 keeps its speed.
  JumpSpeed = std::min(JumpSpeed, -kSlamDownSpeed);
  // A slam begun within kNearGround of the ground brings him down without a shockwave.
  CanShockwave = !IsNearGround;
}

void CharacterPathKinematics::OnGroundHit() {
  if (SlammedDown && !FallenDown && CanShockwave)
    runnerController->Shockwave(AnimateSuperJump, AnimateSuperJump && pieces_->superJump.HasOwnCamera());
}

// With false, a super jump in progress survives: its flag stays set and the set pieces are not
// told to land. WorldSpacePosition is left alone, so callers that want him on the road set his
// height themselves.
void CharacterPathKinematics::ResetJump(bool resetSuperjump) {
  AnimateJump = AnimateCraneJump = SlammedDown = false;
  AirPosition = CurrentLanePosition.y = 0;
  if (resetSuperjump && std::exchange(AnimateSuperJump, false)) Play(CharacterAction::Fall);
  if (!AnimateSuperJump) pieces_->Land();
  ResetGravityAndInitialSpeed();
  if (mainCharacterAnimationController) mainCharacterAnimationController->SetJumpType(JumpType::Normal);
}

// --- slides ---

bool CharacterPathKinematics::CanDuck() const { return kDuckTimeout < GameTime::Time() - DuckStartTime; }

void CharacterPathKinematics::HandleDownAction() {
  if (!moves_.Allows(MoveActions::Down) || InSnowball()) return;
  const bool inTheAir = IsInTheAir();
  // On the ground a slide waits out kDuckTimeout, and a swipe that makes him let go of the kite
  // waits as well, so that it can still become a slide afterwards.
  if (!inTheAir && (!CanDuck() || pieces_->kite.LetsGo())) return moves_.Wait(MoveActions::Down);
  OnActionDown();
  if (inTheAir && !CanSlamDown()) return;
  // The second case is a fall off an edge: no jump flag is set, yet he has no ground under him,
  // and the swipe should still bring him down.
  if (inTheAir || (!IsOnGround && !IsSliding())) SlamDown();
  // A slam from a jump leaves the timer alone, so he may slide again as soon as he lands.
  if (!inTheAir) DuckStartTime = GameTime::Time();
  Play(CharacterAction::Duck);
}

void CharacterPathKinematics::ResetDuck() {
  // Far enough back for CanDuck to hold even at game time 0, where 0 + 1000 exceeds the timeout.
  DuckStartTime = -1000;
  IsDucking = false;
  passed_.ForgetSlide();
}

void CharacterPathKinematics::OnDuckEnd() {
  IsDucking = false;
  passed_.EndSlide();
}

// --- up, down, and what is in the way ---

void CharacterPathKinematics::UpdateMoveCollision(float deltaTime) {
  // Read before UpdateHeight moves him, so the whole frame follows one rule even if the transition
  // ends within it.
  const bool changesLevel = pieces_->rooftops.Active();
  UpdateHeight(deltaTime);
  Vec3& position = WorldSpacePosition;
  const float wantedZ = position.z;
  Vec3 previous = PreviousWorldSpacePosition;
  const Vec3 movement = position - previous;
  const bool wasOnGround = IsOnGround;
  hits_.Normal = Vec3(0);
  if (!ChangingLane()) previous.x = position.x;
  // Without collision he counts as off the ground until FindGround says otherwise. When Collide
  // returns false, the ground search and the landing below are skipped for this frame.
  if (changesLevel || !IsCollisionEnabled())
    IsOnGround = false;
  else if (!Collide(previous, movement, deltaTime))
    return;

  if (!changesLevel) {
    TestRooftopFall();
    FindGround();
  }
  passed_.ReportJump();
  // Only the change from air to ground counts as landing. Inside the snowball ResetJump gets
  // false, which keeps a super jump's flag.
  if (IsOnGround && !wasOnGround && !WasJumpTriggeredThisFrame) {
    OnGroundHit();
    ResetJump(!InSnowball());
    OnHitGround();
  }
  if (IsOnGround && !IsOnRamp) GravityAcceleration = 0;
  // Undoes whatever the collision did to his forward position, so obstacles can't hold him back.
  if (GodMode) position.z = wantedZ;
}

// Where he would be without anything in his way.
void CharacterPathKinematics::UpdateHeight(float deltaTime) {
  float& height = WorldSpacePosition.y;
  if (pieces_->rooftops.Active()) {
    pieces_->rooftops.UpdateHeight(deltaTime, height);
  } else if (IsInTheAir() || pieces_->kite.Sinks()) {
    height = AirPosition;
    passed_.JumpOver(*collisionController, WorldSpacePosition);
    // If he then drops without a jump, the fall starts from rest.
    GravityAcceleration = 0;
  } else if (!powers_.KeepsHeight() && !FallenDown) {
    // GravityAcceleration holds a speed, not an acceleration. With frames of 0.1 seconds he falls
    // 0.1 and then 0.3, together 0.4, as half of 20 * 0.2 * 0.2 demands; the speed must therefore
    // be updated after the height.
    height += pieces_->rope.Pull() + (deltaTime * kFall * 0.5f + GravityAcceleration) * deltaTime;
    GravityAcceleration += deltaTime * kFall;
  }
}

void CharacterPathKinematics::FindGround() {
  Vec3& position = WorldSpacePosition;
  // The lane's height is the lowest he can be; sinking below it puts him on the ground even where
  // no object was hit.
  if (position.y < CurrentLanePosition.y) {
    position.y = CurrentLanePosition.y;
    IsOnGround = true;
  }
  if (IsOnGround) {
    IsNearGround = true;
    GroundWorldSpacePosition = position;
    return;
  }
  // The lane's position serves as the ground if the ray leaves it unchanged. The ray starts one
  // unit above him, so a surface level with his feet is still in front of it.
  Vec3 ground = CurrentLanePosition;
  CollidableObject* object = nullptr;
  collisionController->RaycastCollidableObjects(position + engine::kUp, -engine::kUp, 100, ground, object);
  GroundWorldSpacePosition = ground;
  IsNearGround = std::abs(position.y - ground.y) < kNearGround;
}

}  // namespace game
