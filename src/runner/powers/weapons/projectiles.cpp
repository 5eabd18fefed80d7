/*
 * Flies projectiles along a path that moves with the track and settles what happens at its end.
 * Launch fixes the start and the end; FrameTick then drives OnMoveUpdate, which shifts the path,
 * advances the covered share from 0 to 1 and places the node. The frame after the share reaches 1
 * calls Arrive, where the kinds differ: they damage the boss or hit a raccoon. Dispose only hides
 * the node and clears IsLaunch, which lets the ability use it again.
 */
#include "runner/powers/weapons/projectiles.h"

#include "audio/audio_event_data.h"
#include "engine/clips/state_player.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/bl_log.h"
#include "runner/boss/boss_animation_events.h"
#include "runner/boss/boss_character_manager.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_events.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/stage_data.h"
#include "runner/track/raccoons/raccoon_obstacle.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

CLASS(BaseProjectile);
CLASS(KunaiProjectile);
CLASS(HandSwordProjectile);
CLASS(FireBallProjectile);
CLASS(SwordProjectile);

void BaseProjectile::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_Speed", m_Speed).Optional("bossHitData", bossHitData);
}

void BaseProjectile::Launch(RunnerController& run, const ProjectileLaunchInfo& launch) {
  if (!launch.target) {
    BlLog::Error("LaunchInfo is null.");
    return Dispose();
  }
  // The controller is null only before the first launch, so a projectile that is used again does
  // not subscribe twice. This must stay ahead of the assignment below.
  if (!runnerController) RunnerEvents::Instance().OnOffsetTo000.Add(this, &BaseProjectile::OffsetWorld);
  runnerController = run;
  launch_ = launch;
  IsLaunch = true;
  m_StartPosition = Node().Position();
  m_MovementPercentage = 0;
  AimAt(launch.target->Position());
  Node().SetActive(true);
}

// Measures from m_StartPosition, which must be set before. The kinds that aim elsewhere call this
// again, so that the distance, and with it the flight time, fits the new end.
void BaseProjectile::AimAt(Vec3 end) {
  m_EndPosition = end;
  m_Distance2Move = glm::distance(m_StartPosition, end);
}

void BaseProjectile::Dispose() {
  IsLaunch = false;
  Node().SetActive(false);
}

void BaseProjectile::FrameTick() {
  if (IsLaunch) OnMoveUpdate(GameTime::DeltaTime());
}

void BaseProjectile::OnMoveUpdate(float deltaTime) {
  // The target may be destroyed during the flight.
  if (!launch_.target) return Dispose();
  if (m_MovementPercentage >= 1) return Arrive();
  // Both ends move at the speed of the track; an end that does not travel along stays put. The
  // distance is not measured again, so 20 units at a speed of 40 take half a second either way.
  const float shift = GetCurrentBlockSpeed() * deltaTime;
  m_StartPosition.z += shift;
  if (EndTravelsAlong()) m_EndPosition.z += shift;
  // A distance of zero counts as covered, which avoids dividing by it.
  m_MovementPercentage =
      m_Distance2Move > 0 ? engine::Clamp01(m_MovementPercentage + m_Speed * deltaTime / m_Distance2Move) : 1;
  Vec3 position = engine::Lerp(m_StartPosition, m_EndPosition, m_MovementPercentage);
  if (launch_.xOffsetCurve) position.x += launch_.xOffsetCurve->Evaluate(m_MovementPercentage);
  if (launch_.yOffsetCurve) position.y += launch_.yOffsetCurve->Evaluate(m_MovementPercentage);
  Node().SetPosition(position);
  OnMoved();
}

float BaseProjectile::GetCurrentBlockSpeed() const {
  // Without an active block or its stage data, the hero's own running speed stands in.
  const LevelBlockBehaviour* block = runnerController->ActiveLevelBlockBehaviour.Get();
  return block && block->stageData ? float(block->stageData->PlayerSpeed)
                                   : runnerController->characterPathKinematics->RunningSpeed;
}

// The stored ends must move with the node, or the next update would put it back on the old path.
void BaseProjectile::OffsetWorld(Vec3 offset) {
  m_StartPosition += offset;
  m_EndPosition += offset;
  Node().SetPosition(Node().Position() + offset);
}

void BaseProjectile::DamageBoss(const std::string& attack) {
  auto* ship = Main::Instance().bossCharacterManager->GetAnimationEvents(AnimationCallbackTarget::Ship);
  if (ship && bossHitData) ship->PlayOneShotAudioEvent(bossHitData);
  runnerController->bossFightController->DamageBoss(Damage, attack);
}

void BaseProjectile::ClearTheWay() {
  runnerController->ClearObstaclesWithMoveingObj(1, Node().Position(), ClearType::SuperpowerHit);
}

// --- pins ---

bool KunaiProjectile::HeroIsDown() const {
  return runnerController->characterPathKinematics->GameOver || runnerController->CrashInProgress;
}

void KunaiProjectile::OnMoved() {
  if (HeroIsDown()) Dispose();
}

void KunaiProjectile::Arrive() {
  // Asked again here, because he may have gone down since the last OnMoved, a frame ago.
  if (!HeroIsDown()) DamageBoss("KunaiProjectile");
  Dispose();
}

// --- the thrown needle ---

void HandSwordProjectile::Launch(RunnerController& run, const ProjectileLaunchInfo& launch) {
  BaseProjectile::Launch(run, launch);
  // The base has aimed at the target's own position; this raises the end and measures the distance
  // anew.
  AimAt(m_EndPosition + engine::kUp);
}

void HandSwordProjectile::Arrive() {
  auto* raccoon = launch_.target->Get<RaccoonObstacle>();
  if (raccoon && raccoon->Node().Active()) raccoon->OnHandSwordHit(ClearType::Hit);  // else it is back in its pool
  Dispose();
}

// --- the fireball ---

void FireBallProjectile::Describe(engine::Fields& f) {
  BaseProjectile::Describe(f);
  f("m_EffectAnimator", m_EffectAnimator)("m_DisposeDelay", m_DisposeDelay);
}

void FireBallProjectile::Launch(RunnerController& run, const ProjectileLaunchInfo& launch) {
  BaseProjectile::Launch(run, launch);
  // Only z is taken from the target, so the ball flies level and straight ahead: from (1, 2, 10)
  // at a target at (0, 5, 30) it goes to (1, 2, 30).
  AimAt({m_StartPosition.x, m_StartPosition.y, m_EndPosition.z});
  m_IsHited = false;
  m_ElapsedDisposeDelay = 0;
}

void FireBallProjectile::OnMoveUpdate(float deltaTime) {
  // After the hit it stays where it is until the delay is over. IsLaunch remains true meanwhile,
  // so Shoot cannot take it while its effect still plays.
  if (!m_IsHited) return BaseProjectile::OnMoveUpdate(deltaTime);
  m_ElapsedDisposeDelay += deltaTime;
  if (m_ElapsedDisposeDelay >= m_DisposeDelay) Dispose();
}

void FireBallProjectile::Arrive() {
  BossFightController& boss = *runnerController->bossFightController;
  // Keeps later frames from calling Arrive, and so from doing the damage, again.
  m_IsHited = true;
  DamageBoss({});
  // Asked after the damage, so a boss that this hit has finished is not sent back to normal.
  if (boss.GetBossHp() > 0) boss.ToNormal();
  m_EffectAnimator->Play("Effect_huoqiu_xiaoshi");
}

// --- the great needle ---

void SwordProjectile::Launch(RunnerController& run, const ProjectileLaunchInfo& launch) {
  BaseProjectile::Launch(run, launch);
  // Replaces the rotation that Shoot gave it, and needs the end that the base has just set.
  Node().LookAt(m_EndPosition);
}

void SwordProjectile::Arrive() {
  DamageBoss("SwordProjectile");
  Dispose();
}

}  // namespace game
