/*
 * Turns the use of a weapon into projectiles aimed at the boss's ship or at a raccoon. Init must
 * come first, since it sets the run and fills the pool. Execute marks the ability as under way and
 * restarts its clock; FrameTick then calls OnUpdate, which decides when to fire. Shoot takes an
 * idle projectile from the pool and launches it. Volleys work through a list of timed shots and
 * enable the input when done, while charged shots wait for one delay, release one projectile and
 * end.
 */
#include "runner/powers/weapons/abilities.h"

#include "engine/objects/scene_object.h"
#include "runner/boss/boss_character_manager.h"
#include "runner/boss/boss_ship_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/effects/particle_system_component.h"
#include "runner/powers/runner_attribute_mgr.h"
#include "runner/powers/weapons/anchor_map.h"
#include "runner/powers/weapons/projectiles.h"
#include "runner/track/raccoons/raccoon_obstacle.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

CLASS(BaseAbility);
CLASS(KunaiAbility);
CLASS(KunaiSpecialAbility);
CLASS(HandSwordAbility);
CLASS(ChargedAbility);
CLASS(FireBallAbility);
CLASS(SwordAbility);

namespace {

// Added to the hand's position as it is, without being turned with the figure.
constexpr Vec3 kFromHand{0.4f, 0.6f, 1};

BossShipController* Ship() {
  const auto& bosses = Main::Instance().bossCharacterManager;
  return bosses ? bosses->bossShipController.Get() : nullptr;
}

// Needs a ship, as Ship() is not tested here. That holds because it is reached only through
// OnUpdate, which FrameTick calls only while there is one.
engine::SceneObject* ShipsBody() { return Ship()->GetAnchor(ActorAnchorType::Body); }

}  // namespace

void BaseAbility::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_ProjectilePrefab", m_ProjectilePrefab)("m_DamageFactor", m_DamageFactor);
}

CharacterPathKinematics& BaseAbility::Hero() const { return *runnerController->characterPathKinematics; }

// Fills the pool for two uses: a volley of 6 shots gets 12 projectiles. A second call only tops it
// up.
void BaseAbility::Init(RunnerController& run) {
  runnerController = run;
  m_IsExecuted = false;
  while (projectiles_.size() < 2 * ShotsPerUse()) MakeProjectile();  // the last use's may still be in the air
}

BaseProjectile& BaseAbility::MakeProjectile() {
  engine::SceneObject& node = engine::Instantiate(*m_ProjectilePrefab, &runnerController->Node());
  node.SetActive(false);
  return *projectiles_.emplace_back(node.Get<BaseProjectile>());
}

// The projectiles hang under the runner's node and not under this one, so they would outlive the
// ability. Some may already be gone, hence the test.
void BaseAbility::OnDestroy() {
  for (auto& projectile : projectiles_)
    if (projectile) engine::Destroy(&projectile->Node());
}

void BaseAbility::FrameTick() {
  if (m_IsExecuted && Ship()) OnUpdate(GameTime::DeltaTime());
}

// Makes another projectile when all are in flight, so the pool can grow but a shot is not dropped.
// Position and rotation must be set before Launch, which reads the node's position as the start of
// the flight. Damage is fixed here: a factor of 1.5 and an attack of 20 give 30, whatever the
// attack becomes during the flight.
void BaseAbility::Shoot(Vec3 position, engine::Quat rotation, const ProjectileLaunchInfo& launch) {
  auto idle = std::find_if(projectiles_.begin(), projectiles_.end(), [](auto& one) { return !one->IsLaunch; });
  BaseProjectile& projectile = idle != projectiles_.end() ? **idle : MakeProjectile();
  projectile.Node().SetPosition(position);
  projectile.Node().SetRotation(rotation);
  projectile.Damage = m_DamageFactor * float(Main::Instance().runnerAttributeMgr->Attack());
  projectile.Launch(*runnerController, launch);
}

// --- volleys ---

void KunaiAbility::Describe(engine::Fields& f) {
  BaseAbility::Describe(f);
  f("m_ProjectileInfos", m_ProjectileInfos);
}

void KunaiAbility::Init(RunnerController& run) {
  BaseAbility::Init(run);
  // OnUpdate looks only at the next shot, so an early one behind a late one would be held up.
  // Shots with equal times keep their order.
  std::stable_sort(m_ProjectileInfos.begin(), m_ProjectileInfos.end(),
                   [](auto& a, auto& b) { return a.shootTime < b.shootTime; });
}

void KunaiAbility::Execute() {
  BaseAbility::Execute();
  m_ShootIndex = 0;
  m_ElapsedTime = 0;
  StartAction();
}

void KunaiAbility::OnUpdate(float deltaTime) {
  // Tested before the clock moves on, so the volley ends in the frame after its last shot. An
  // empty list ends at the first update.
  if (m_ShootIndex >= m_ProjectileInfos.size()) {
    runnerController->runnerInputController->EnableInput(true);
    ResetAction();
    return End();
  }
  m_ElapsedTime += deltaTime;
  const KunaiProjectileInfo& shot = m_ProjectileInfos[m_ShootIndex];
  if (m_ElapsedTime < shot.shootTime) return;
  // Counted before the target is looked for: a shot without a target is skipped and does not hold
  // up the rest.
  ++m_ShootIndex;
  engine::SceneObject* target = Aim();
  if (!target) return;
  FCCharacterController& figure = *runnerController->characterController;
  // The curves are passed as pointers into m_ProjectileInfos, so that list must not change while
  // projectiles are in the air.
  Shoot(figure.GetAnchorPosition(ActorAnchorType::LeftHand) + kFromHand, figure.Node().Rotation(),
        {target, &shot.xOffset, &shot.yOffset});
}

void KunaiAbility::StartAction() { Hero().StartKunaiAbility(); }
void KunaiAbility::ResetAction() { Hero().ResetKunaiAbility(); }
engine::SceneObject* KunaiAbility::Aim() { return ShipsBody(); }
void KunaiSpecialAbility::StartAction() { Hero().StartKunaiSpecialAbility(); }
void KunaiSpecialAbility::ResetAction() { Hero().ResetKunaiSpecialAbility(); }

engine::SceneObject* HandSwordAbility::Aim() {
  // The throw is started for each shot, even when no raccoon is found, which is why StartAction
  // does nothing here.
  Hero().StartKunaiAbility();
  RaccoonObstacle* raccoon = runnerController->ActiveLevelBlockBehaviour->getNearlyRaccoon();
  return raccoon ? &raccoon->Node() : nullptr;
}

// --- single great shots ---

void ChargedAbility::Describe(engine::Fields& f) {
  BaseAbility::Describe(f);
  f("m_ShootDelay", m_ShootDelay);
}

void ChargedAbility::Execute() {
  BaseAbility::Execute();
  m_ElapseTime = 0;
  runnerController->runnerInputController->EnableInput(false);
  Camera().UseCustomCulling = false;
}

void ChargedAbility::OnUpdate(float deltaTime) {
  m_ElapseTime += deltaTime;
  if (m_ElapseTime < m_ShootDelay) return;
  // End clears the mark that FrameTick tests, so one use releases one shot. With a delay of 0 that
  // happens at the first update.
  Release();
  End();
}

void FireBallAbility::Describe(engine::Fields& f) {
  ChargedAbility::Describe(f);
  f("m_ShootZOffsetRelative2Character", m_ShootZOffsetRelative2Character)("m_ShootHeight", m_ShootHeight);
}

void FireBallAbility::Execute() {
  Hero().OnFireBallStart();
  Hero().StartFireBallAbility();
  ChargedAbility::Execute();
  Camera().SetAnimatedCameraMode(1.5f, 2, {.lerpToNormalOnEnd = true});
}

void FireBallAbility::Release() {
  const Vec3 hero = Hero().WorldSpacePosition;
  // The height is absolute and not added to the hero's, so a jump does not raise the shot. With
  // him at z = 100 and an offset of 2 it starts at z = 102.
  Shoot({hero.x, m_ShootHeight, hero.z + m_ShootZOffsetRelative2Character}, engine::kNoRotation, {ShipsBody()});
}

void SwordAbility::Execute() {
  FCCharacterController& figure = *runnerController->characterController;
  for (auto& effect : {figure.PreAttackVfx, figure.PreAttackVfx1})
    if (effect) effect->Play();
  Hero().StartSwordAbility();  // stops him and the boss
  ChargedAbility::Execute();
  Camera().SetAnimatedCameraMode(3, 3.5f, {.lerpToNormalOnEnd = true});
  Camera().SetAnimatedCameraStartBlend(0.2f);
}

void SwordAbility::Release() {
  FCCharacterController& figure = *runnerController->characterController;
  Shoot(figure.GetAnchorPosition(ActorAnchorType::Body), figure.Node().Rotation(), {ShipsBody()});
}

}  // namespace game
