#include "runner/boss/boss_obstacle.h"

#include "engine/clips/state_player.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/bl_log.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/world_data.h"
#include "runner/track/obstacles/collidable_projectile.h"

namespace game {

using engine::Vec3;

CLASS(MarkedBossAttack);
CLASS(BossObstacle);
CLASS(BossObstacleBullet);
CLASS(ShootProjectileTrigger);

void FireAtHero(RunnerController& run, PlaceableData& kind, Vec3 from, float distance, float speed, int damage) {
  const Worlds world = run.ActiveLevelBlockBehaviour->worldData->World;
  if (!dynamic_cast<CollidableProjectile*>(kind.GetPrefabForWorld(world)))
    return BlLog::Error("Can't spawn projectile for {0} because it's null", kind.Name());
  PlaceableProxyData placement;
  placement.placeableData = kind;
  auto& shot = static_cast<CollidableProjectile&>(*placement.SpawnPlaceableObject(
      run, *run.prefabPoolManager, from, run.characterPathKinematics->WorldSpacePosition, world));
  shot.ReSetIniPos(from);
  shot.Fire(-engine::kForward, distance, speed, damage);
}

// --- the mark ---

void MarkedBossAttack::Describe(engine::Fields& f) {
  CollidableObject::Describe(f);
  f("TargetGO", TargetGO)("ShowTargetOffsetZ", ShowTargetOffsetZ)("ShowObstacleOffsetZ", ShowObstacleOffsetZ);
}

void MarkedBossAttack::Init(RunnerController& run, const PlaceableProxyData& data, Vec3 offset,
                            Vec3 characterPosition) {
  CollidableObject::Init(run, data, offset, characterPosition);
  SetState(State::Hidden);
  run.AddPlaceableToUpdate(*this);
}

void MarkedBossAttack::Deinit() {
  CollidableObject::Deinit();
  runnerController->RemovePlaceableFromUpdate(*this);
}

void MarkedBossAttack::SetState(State state) {
  CurrentState = state;
  TargetGO->SetActive(state != State::Hidden);
}

void MarkedBossAttack::OnUpdate(float, CharacterPathKinematics& hero) {
  if (!runnerController->bossFightController->CanShoot()) return;
  const float ahead = Node().Position().z - hero.WorldSpacePosition.z;
  if (CurrentState == State::TargetVisible && ahead < ShowObstacleOffsetZ) SetState(State::ObstacleActive);
  if (CurrentState == State::Hidden && ahead < ShowTargetOffsetZ) SetState(State::TargetVisible);
}

ObstacleCollisionConfig MarkedBossAttack::CollisionConfig() const {
  return CurrentState == State::ObstacleActive ? ObstacleCollisionConfig::Collision : ObstacleCollisionConfig::Trigger;
}

// --- what rises ---

void BossObstacle::Describe(engine::Fields& f) {
  MarkedBossAttack::Describe(f);
  f("ObstacleGO", ObstacleGO)("m_Animator", m_Animator)("m_ShowAnimationStateName", m_ShowAnimationStateName);
}

void BossObstacle::SetState(State state) {
  MarkedBossAttack::SetState(state);
  ObstacleGO->SetActive(state == State::ObstacleActive);
  if (state == State::ObstacleActive && m_Animator) m_Animator->Play(m_ShowAnimationStateName);
}

void BossObstacle::OnUpdate(float deltaTime, CharacterPathKinematics& hero) {
  if (runnerController->bossFightController->IsBossDead()) CurrentState = State::Hidden;  // harmless, but still seen
  MarkedBossAttack::OnUpdate(deltaTime, hero);
  if (CurrentState == State::ObstacleActive && m_Animator && m_Animator->IsOver(m_ShowAnimationStateName))
    TargetGO->SetActive(false);
}

ParticleType BossObstacle::GetDestructionType() const {
  return CurrentState == State::ObstacleActive ? ParticleType::Destruction : ParticleType::None;
}

int BossObstacle::GetLaneIndex() const {
  const float x = Node().Position().x;
  return x < -0.1f ? 0 : x > 0.1f ? 2 : 1;
}

// --- what shoots ---

void ShootProjectileTrigger::Describe(engine::Fields& f) {
  MarkedBossAttack::Describe(f);
  f("m_ProjectileData", m_ProjectileData)("m_Speed", m_Speed)("m_Damage", m_Damage);
}

void ShootProjectileTrigger::SetState(State state) {
  MarkedBossAttack::SetState(state);
  if (state != State::ObstacleActive) return;
  const Vec3 place = Node().Position();
  FireAtHero(*runnerController, *m_ProjectileData, place, std::abs(place.z - Hero().WorldSpacePosition.z), m_Speed,
             m_Damage);
}

}  // namespace game
