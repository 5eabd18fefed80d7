#include "runner/track/triggers/checkpoint.h"

#include "engine/objects/scene_object.h"
#include "publisher/runner_report_record_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/effects/camera_shake_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "runner/track/pickups/pickup.h"
#include "runner/track/raccoons/raccoon_obstacle.h"
#include "sequencing/plover_sequence.h"
#include "shell/main.h"

namespace game {

CLASS(CheckpointObstacleData);
CLASS(Checkpoint);

namespace {
constexpr float kHitTime = 0.5f, kStayTime = 2;  // seconds of running before and behind the gate
}

void Checkpoint::Describe(engine::Fields& f) {
  ObstacleGroup::Describe(f);
  f.Optional("Animation", Animation)("DestructibleParts", DestructibleParts);
  f("CheckpointFOV", CheckpointFOV)("SpeedIncrease", SpeedIncrease);
}

const engine::ClassInfo& Checkpoint::CorrespondingType() const { return engine::ClassOf<CheckpointObstacleData>(); }

void Checkpoint::Init(RunnerController& run, const PlaceableProxyData& data, engine::Vec3 offset,
                      engine::Vec3 characterPosition) {
  ObstacleGroup::Init(run, data, offset, characterPosition);
  IsTriggerEntered = Smashed = Smashing = Charging = false;
  run.AddPlaceableToUpdate(*this);
  ShowDestructibleParts(true);
  if (Animation) Animation->Stop();
}

void Checkpoint::OnUpdate(float, CharacterPathKinematics& hero) {
  const float distance = Node().Position().z - hero.WorldSpacePosition.z;
  if (distance < 0) return EndCharge();  // he may have flown over it
  if (Smashed || Smashing) return;
  if (!Charging && distance <= hero.ChargeDistance()) {
    Charging = true;
    hero.StartCheckpointCharge(CheckpointFOV, SpeedIncrease);
    ++RunnerReportRecordManager::Instance().DestroyDoorCnt;
    runnerController->pickUpsController->PickupBoost(BoostType::CheckPoint);
    runnerController->IniCheckPointEffect();
  }
  if (distance > hero.RunningSpeed * kHitTime) return;
  hero.TriggerImpactAnimation();
  Smashing = true;
}

void Checkpoint::EndCharge() {
  if (!std::exchange(Charging, false)) return;
  Hero().EndCheckpointCharge();
  // Without an impact nothing else ends his flight. At the end of the run his figure has gone before the track.
  const bool hasFigure = bool(Main::Instance().cameraFollowPlayer->runnerController);
  if (!Smashing && hasFigure) Hero().SetFightAction(FightAction::None, true);
  runnerController->ResetCheckPointEffectState();
}

void Checkpoint::OnCustomTriggerEnter() {
  if (std::exchange(IsTriggerEntered, true)) return;
  SmashCheckpoint();
  PlayDestroyVFX();
}

void Checkpoint::SmashCheckpoint() {
  if (std::exchange(Smashed, true)) return;
  for (size_t i = 0; i < CollidableObjects.size(); ++i) {
    PlaceableObject& child = *CollidableObjects[i];
    if (child.Class().IsA(engine::ClassOf<Pickup>()))
      child.OnCustomTriggerEnter();
    else if (child.Class().IsA(engine::ClassOf<RaccoonObstacle>()))
      static_cast<RaccoonObstacle&>(child).OnRaccoonHit(ClearType::Hit);
  }
  if (Animation) Animation->Play(true, false);
  EndCharge();
  ShowDestructibleParts(false);
  if (auto& shakes = Main::Instance().cameraFollowPlayer->cameraShakeController) shakes->Shake(0.8f, 0.5f);
}

void Checkpoint::ShowDestructibleParts(bool shown) {
  for (auto& part : DestructibleParts) part->SetActive(shown);
}

void Checkpoint::HandleClear(ClearType type, engine::Vec3) {
  if (type != ClearType::RaccoonPushback && type != ClearType::SuperpowerHit) return;
  SmashCheckpoint();
  if (type == ClearType::SuperpowerHit) return;
  runnerController->characterController->ResetCheckpointHit();
  Smashing = true;
}

bool Checkpoint::CanDespawnOnClearType(ClearType type) const {
  return type != ClearType::SuperpowerHit && type != ClearType::RaccoonPushback &&
         type != ClearType::MadScientistProjectile;
}

engine::Vec3 Checkpoint::DeSpawnPosition() const {
  return ObstacleGroup::DeSpawnPosition() + engine::Vec3(0, 0, runnerController ? Hero().RunningSpeed * kStayTime : 0);
}

void Checkpoint::OnDeSpawn(PrefabPoolManager& pool) {
  ObstacleGroup::OnDeSpawn(pool);
  runnerController->RemovePlaceableFromUpdate(*this);
  EndCharge();  // a blast took it away
}

}  // namespace game
