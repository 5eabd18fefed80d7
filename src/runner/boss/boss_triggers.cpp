#include "runner/boss/boss_triggers.h"

#include "engine/objects/scene_object.h"
#include "runner/boss/boss_character_manager.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/boss/boss_ship_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "shell/main.h"

namespace game {

CLASS(BossQTETrigger);
CLASS(BossAttackTrigger);
CLASS(BossSpecialAttackTrigger);
CLASS(BossObstacleFollowTrigger);

void BossAttackTrigger::OnCustomTriggerEnter() {
  BossQTETrigger::OnCustomTriggerEnter();
  runnerController->bossFightController->Shoot();
}

void BossSpecialAttackTrigger::OnCustomTriggerEnter() {
  BossQTETrigger::OnCustomTriggerEnter();
  runnerController->bossFightController->FireProjectile();
}

void BossObstacleFollowTrigger::Describe(engine::Fields& f) {
  CollidableObject::Describe(f);
  f("delayDestoryTime", delayDestoryTime);
}

void BossObstacleFollowTrigger::Init(RunnerController& run, const PlaceableProxyData& data, engine::Vec3 offset,
                                     engine::Vec3 characterPosition) {
  CollidableObject::Init(run, data, offset, characterPosition);
  isActive = false;
  followed_ = 0;
  run.AddPlaceableToUpdate(*this);
}

void BossObstacleFollowTrigger::Deinit() {
  CollidableObject::Deinit();
  runnerController->RemovePlaceableFromUpdate(*this);
}

void BossObstacleFollowTrigger::OnUpdate(float deltaTime, CharacterPathKinematics&) {
  if (!runnerController->bossFightController->CanShoot() || followed_ >= delayDestoryTime) return;
  const engine::Vec3 place = Node().Position();
  const float shipZ = Main::Instance().bossCharacterManager->bossShipController->Node().Position().z;
  if (shipZ > place.z) isActive = true;
  if (!isActive) return;
  Node().SetPosition({place.x, place.y, shipZ});
  followed_ += deltaTime;
}

void BossObstacleFollowTrigger::OnCustomColliderEnter() {
  CollidableObject::OnCustomColliderEnter();
  if (!runnerController->bossFightController->CanShoot()) return;
  Hero().CurrentCrashMode = CrashMode::Normal;
  Hero().HandleCharacterHit(Hero().PreviousWorldSpacePosition, false, 1);
}

}  // namespace game
