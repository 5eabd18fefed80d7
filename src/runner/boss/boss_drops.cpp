/*
 * Things a boss throws stay hidden on the road until the ship comes near, then appear after a
 * delay and may roll, burst or ask for a swipe. Each class adds one behaviour and calls its base
 * first in Init, Deinit and OnUpdate. The run's update drives the showing and the swipe's clock,
 * while the physics update drives the rolling. The swipe variant takes hold of the hero, the ship
 * and the input, and notes what it took so that it is given back once, even if the thing is
 * removed while it waits.
 */
#include "runner/boss/boss_drops.h"

#include "engine/clips/clip_animation.h"
#include "engine/objects/scene_object.h"
#include "runner/boss/boss_character_manager.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/boss/boss_ship_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/collision/runner_physics_controller.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/hud/runner_ui_controller.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

CLASS(BossObstacleStaticAndExplor);
CLASS(BossObstacleMovingAndBossAnim);
CLASS(BossObstacleQTE);

namespace {
constexpr float kSlowedDown = 0.1f;  // of the usual speed
constexpr float kSwipeEnds = 0.2f;   // seconds after the answer
}  // namespace

// --- it is thrown ---

void BossObstacleStaticAndExplor::Describe(engine::Fields& f) {
  CollidableObject::Describe(f);
  f("Root", Root)("ExplorEffectGO", ExplorEffectGO)("Animation", Animation)("Type", Type);
  f("TriggerDistance", TriggerDistance)("DelayShowTime", DelayShowTime);
}

BossFightController& BossObstacleStaticAndExplor::Fight() const { return *runnerController->bossFightController; }
bool BossObstacleStaticAndExplor::IsShown() const { return Root->ActiveSelf(); }

// Sets back what a throw changes, so a thing that is initialised again starts unseen and not yet
// thrown. Deinit must follow to take it out of the update list.
void BossObstacleStaticAndExplor::Init(RunnerController& run, const PlaceableProxyData& data, Vec3 offset,
                                       Vec3 characterPosition) {
  CollidableObject::Init(run, data, offset, characterPosition);
  isActive = false;
  untilShown_ = 0;
  Root->SetActive(false);
  if (ExplorEffectGO) ExplorEffectGO->SetActive(false);
  run.AddPlaceableToUpdate(*this);
}

void BossObstacleStaticAndExplor::Deinit() {
  CollidableObject::Deinit();
  runnerController->RemovePlaceableFromUpdate(*this);
}

// Waits for the ship, then counts down, then shows the thing. With a TriggerDistance of 20 and the
// ship at 100, a thing at 119 is thrown and one at 121 still waits.
void BossObstacleStaticAndExplor::OnUpdate(float deltaTime, CharacterPathKinematics& hero) {
  if (!Fight().isBossShow()) return;
  if (Fight().IsBossDead()) {  // also those of the next block, which his defeat didn't clear
    runnerController->RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(*this);
    return;
  }
  const float shipZ = Main::Instance().bossCharacterManager->bossShipController->Node().Position().z;
  if (!isActive && Node().Position().z < shipZ + TriggerDistance) {
    isActive = true;
    // Zero means that nothing is pending, so a delay of 0 is raised to a millisecond. Otherwise
    // the check below would return in every frame and the thing would stay hidden.
    untilShown_ = std::max(DelayShowTime, 1e-3f);
    // During a special attack the boss makes no move for it, but the thing appears all the same.
    if (Type != WeaponType::None && !hero.inSpecialAttack) Fight().DropWeapon(Type);
  }
  if (untilShown_ <= 0) return;
  // The countdown starts in the frame of the throw: a delay of 0.5 with frames of 0.2 leaves 0.3,
  // 0.1 and then -0.1, so the third frame shows it.
  untilShown_ -= deltaTime;
  if (untilShown_ > 0) return;
  Root->SetActive(true);
  if (Animation) Animation->PlayAlone();
}

// Without an effect, or in GodMode, the thing stays as it is.
void BossObstacleStaticAndExplor::PlayExplorEffectIfHit() {
  if (ExplorEffectGO && !Hero().GodMode) Explode();
}

void BossObstacleStaticAndExplor::Explode() {
  Root->SetActive(false);
  if (ExplorEffectGO) ExplorEffectGO->SetActive(true);
}

// Hidden covers both not yet thrown and already burst; neither leaves particles.
ParticleType BossObstacleStaticAndExplor::GetDestructionType() const {
  return IsShown() ? ParticleType::Destruction : ParticleType::None;
}

// --- it rolls ---

void BossObstacleMovingAndBossAnim::Describe(engine::Fields& f) {
  BossObstacleStaticAndExplor::Describe(f);
  f("MoveSpeed", motion.MoveSpeed);
}

void BossObstacleMovingAndBossAnim::Init(RunnerController& run, const PlaceableProxyData& data, Vec3 offset,
                                         Vec3 characterPosition) {
  BossObstacleStaticAndExplor::Init(run, data, offset, characterPosition);
  motion.Begin(Node(), run);
  // Deinit takes this back, so the two must stay paired.
  run.runnerPhysicsController->TrackPhysicsUpdate(*this);
}

void BossObstacleMovingAndBossAnim::Deinit() {
  BossObstacleStaticAndExplor::Deinit();
  runnerController->runnerPhysicsController->UnTrackPhysicsUpdate(*this);
}

void BossObstacleMovingAndBossAnim::OnPhysicsUpdate(Vec3 playerPosition, float, float deltaTime) {
  motion.Move(Node(), playerPosition.z, deltaTime);
}

void BossObstacleMovingAndBossAnim::OffsetWorld(Vec3 offset) {
  BossObstacleStaticAndExplor::OffsetWorld(offset);
  motion.OffsetWorld(offset);
}

// --- it asks for a swipe ---

void BossObstacleQTE::Describe(engine::Fields& f) {
  BossObstacleMovingAndBossAnim::Describe(f);
  f("TargetDirection", TargetDirection)("QteTimes", QteTimes)("Damage", Damage)("Defend_Clip", Defend_Clip);
  f("DelayDamageBossTime", DelayDamageBossTime)("DelayResumeMove", DelayResumeMove);
}

// The holds on movement and swipes need no reset here, because Deinit has released them. The clock
// is set when the wait begins.
void BossObstacleQTE::Init(RunnerController& run, const PlaceableProxyData& data, Vec3 offset, Vec3 characterPosition) {
  BossObstacleMovingAndBossAnim::Init(run, data, offset, characterPosition);
  phase_ = Phase::Coming;
  damaged_ = false;
}

// It may go while it waits, when a pin in flight beats the boss.
void BossObstacleQTE::Deinit() {
  BossObstacleMovingAndBossAnim::Deinit();
  // Ending the wait also removes the swipe listener, which points at this object. The two calls
  // after it do nothing if hero and swipes weren't held.
  if (Waits()) StopWaiting(Phase::Failed);
  ResumeMove();
  AllowSwipes();
}

// It rolls only until it has reached the hero; while it waits and afterwards its place is left
// alone.
void BossObstacleQTE::OnPhysicsUpdate(Vec3 playerPosition, float playerSpeed, float deltaTime) {
  if (phase_ == Phase::Coming) BossObstacleMovingAndBossAnim::OnPhysicsUpdate(playerPosition, playerSpeed, deltaTime);
}

void BossObstacleQTE::OnCustomColliderEnter() {
  BossObstacleMovingAndBossAnim::OnCustomColliderEnter();
  // One thing asks only once: after the first contact the phase is no longer Coming.
  if (phase_ != Phase::Coming || !Fight().CanShoot() || Hero().GameOver) return;
  RunnerController& run = *runnerController;
  phase_ = Phase::Waiting;
  time_ = 0;
  // The first two flags record that this very thing stopped the hero and blocked his swipes, which
  // is what ResumeMove and AllowSwipes go by.
  holds_ = blocksSwipes_ = Hero().BossQTETime = true;
  Fight().CanMove = run.runnerInputController->CanReciveSwipe = false;
  Hero().ClearInputQueue();
  if (Type != WeaponType::None) Fight().PlayCharacterQTEAttackDefend(int(Type));
  run.runnerUiController->SetASMSpeedDown(kSlowedDown);
  run.runnerUiController->ShowQteAtkHUD(TargetDirection);
  run.RegisterQteListen({this, &BossObstacleQTE::SwipeDetect});
}

// Leaving the collider unanswered counts as a failure even if QteTimes hasn't run out. After an
// answer the phase has changed and this does nothing.
void BossObstacleQTE::OnCustomColliderExit() {
  BossObstacleMovingAndBossAnim::OnCustomColliderExit();
  if (Waits() && Fight().CanShoot()) Fail();
}

// The clock restarts with each phase. If the right swipe comes with DelayResumeMove 0.5 and
// DelayDamageBossTime 0.8, swipes return after 0.2 seconds, movement after 0.5 and the blow lands
// after 0.8.
void BossObstacleQTE::OnUpdate(float deltaTime, CharacterPathKinematics& hero) {
  BossObstacleMovingAndBossAnim::OnUpdate(deltaTime, hero);
  if (phase_ == Phase::Coming || Fight().IsBossDead()) return;
  time_ += deltaTime;
  if (Waits()) {
    if (time_ >= QteTimes) Fail();
    return;
  }
  if (time_ >= kSwipeEnds) AllowSwipes();
  // A failed one has let the hero go in Fail already, so it only has the swipes to give back.
  if (phase_ != Phase::Parried) return;
  if (time_ >= DelayResumeMove) ResumeMove();
  // The time stays reached in later frames, so the flag limits the blow to one. It must be tested
  // second, or it would be used up before the time has come.
  if (time_ >= DelayDamageBossTime && !std::exchange(damaged_, true)) Fight().DamageBoss(Damage, "");
}

// A swipe during a pause is ignored and the question stays open; otherwise the first swipe
// decides.
void BossObstacleQTE::SwipeDetect(int direction) {
  if (runnerController->Paused) return;
  if (direction != int(TargetDirection)) return Fail();
  StopWaiting(Phase::Parried);
  if (Animation && !Defend_Clip.empty()) Animation->PlayAlone(Defend_Clip);
  if (Type != WeaponType::None) Fight().PlayCharacterQteAttackDefendSuccess(int(Type));
}

// The wait ends first, so that the listener is gone and the hero is released before he crashes.
void BossObstacleQTE::Fail() {
  StopWaiting(Phase::Failed);
  Explode();
  ResumeMove();
  if (!Hero().GameOver) Hero().MakeCharacterCrash(false);
}

// Undoes the slowdown, the arrow and the listener of OnCustomColliderEnter. Hero and swipes stay
// held, for they return at times of their own.
void BossObstacleQTE::StopWaiting(Phase next) {
  phase_ = next;
  time_ = 0;
  runnerController->runnerUiController->resumeASMSpeed();
  runnerController->runnerUiController->HideQteAtkHUD();
  runnerController->UnRegisterQteListen({this, &BossObstacleQTE::SwipeDetect});
}

// Once the boss is beaten the fight decides who moves: the hero only runs up to the ship, if there are windows.
void BossObstacleQTE::ResumeMove() {
  if (!std::exchange(holds_, false)) return;
  if (Fight().CanShoot()) Fight().CanMove = true;
  if (!Fight().InFinale() || Fight().QTEState) Hero().BossQTETime = false;
}

void BossObstacleQTE::AllowSwipes() {
  // The flag is cleared even in the finale, where swipes stay blocked; a later call from here
  // won't free them.
  if (std::exchange(blocksSwipes_, false) && !Fight().InFinale())
    runnerController->runnerInputController->CanReciveSwipe = true;
}

}  // namespace game
