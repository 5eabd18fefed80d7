#include "runner/track/teamwork/teamwork_checkpoint.h"

#include "engine/objects/scene_object.h"
#include "foundation/logging/bl_log.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_events.h"
#include "runner/core/runner_state_data.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/track/teamwork/teamwork_controller.h"
#include "sequencing/plover_sequence.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

CLASS(BigTeamworkRaccoonObstacle).Needs(engine::Bookmark, "Stand", "RunOver");
CLASS(TeamworkCheckpointData);
CLASS(TeamworkCheckpoint);

namespace {
constexpr float kRamTime = 0.25f;  // seconds of running before the checkpoint
}

// --- the guard ---

void BigTeamworkRaccoonObstacle::Describe(engine::Fields& f) {
  RaccoonObstacle::Describe(f);
  f("RunOverSequence", RunOverSequence);
}

void BigTeamworkRaccoonObstacle::Init(RunnerController& run, const PlaceableProxyData& data, Vec3 offset,
                                      Vec3 characterPosition) {
  AudioTrigger::Init(run, data, offset, characterPosition);
  ResetOnInit();
  DetermineAndSetLevel();
  raccoon->Init(true, Node().Position().y, raccoonType, CurrentLevel);
  raccoon->SetEnvironmentColors(Main::Instance().environmentShaderController->environmentConfig.RaccoonValues);
  rammed_ = InRescue = false;
  RunOverSequence->Play("Stand", true);
}

void BigTeamworkRaccoonObstacle::OnRaccoonHit(ClearType) {
  if (std::exchange(rammed_, true)) return;
  PlayTriggerSound();
  if (!InRescue) RunOverSequence->Play("RunOver", false);
  RunnerEvents::Instance().OnTeamworkCheckpointHit();
}

void BigTeamworkRaccoonObstacle::OnDeSpawn(PrefabPoolManager& pool) {
  if (std::exchange(InRescue, false)) runnerController->teamworkController->Reset();  // the track goes with them both
  RaccoonObstacle::OnDeSpawn(pool);
}

// --- its placement ---

void TeamworkCheckpointData::Describe(engine::Fields& f) {
  PlaceableProxyData::Describe(f);
  f("BigRaccoonObstacleData", BigRaccoonObstacleData);
}

void TeamworkCheckpointData::PreparePools(PrefabPoolManager& pool, Worlds world) {
  PlaceableProxyData::PreparePools(pool, world);
  if (BigRaccoonObstacleData) BigRaccoonObstacleData->PreparePools(pool, world);
}

PlaceableObject* TeamworkCheckpointData::SpawnPlaceableObject(RunnerController& run, PrefabPoolManager& pool,
                                                              Vec3 offset, Vec3 characterPosition, Worlds world) {
  PlaceableObject* placed = PlaceableProxyData::SpawnPlaceableObject(run, pool, offset, characterPosition, world);
  auto* checkpoint = dynamic_cast<TeamworkCheckpoint*>(placed);
  if (!checkpoint) return placed;
  const PlaceableData* kind = BigRaccoonObstacleData ? BigRaccoonObstacleData->placeableData.Get() : nullptr;
  const PlaceableObject* prefab = kind ? kind->GetPrefabForWorld(world) : nullptr;
  if (!dynamic_cast<const BigTeamworkRaccoonObstacle*>(prefab)) {
    BlLog::ErrorT("TeamworkCheckpointData", "Can't spawn BigRaccoon at TeamworkCheckpoint, {0}",
                  prefab ? "not a placeableObject" : "missing prefab");
    return placed;
  }
  auto& guard = static_cast<BigTeamworkRaccoonObstacle&>(
      *BigRaccoonObstacleData->SpawnPlaceableObject(run, pool, placed->Node().Position(), characterPosition, world));
  checkpoint->bigTeamworkRaccoonObstacle = guard;
  TeamworkController* rescue = run.teamworkController.Get();
  if (!rescue || rescue->TrappedCharacter) return placed;  // one friend at a time
  rescue->SpawnTrappedCharacter();
  rescue->PrepareTeamwork(guard);
  return placed;
}

// --- the checkpoint ---

void TeamworkCheckpoint::Describe(engine::Fields& f) {
  CollidableObject::Describe(f);
  f("ChargingFOV", ChargingFOV)("ChargingSpeedIncrease", ChargingSpeedIncrease);
}

void TeamworkCheckpoint::Init(RunnerController& run, const PlaceableProxyData& data, Vec3 offset,
                              Vec3 characterPosition) {
  CollidableObject::Init(run, data, offset, characterPosition);
  IsTriggerEntered = Charging = Smashing = left_ = false;
  bigTeamworkRaccoonObstacle = nullptr;
  run.AddPlaceableToUpdate(*this);
}

void TeamworkCheckpoint::OnUpdate(float, CharacterPathKinematics& hero) {
  const float distance = Node().Position().z - hero.WorldSpacePosition.z;
  if (Smashing || distance < 0) return;
  if (!Charging && distance <= hero.ChargeDistance()) {
    Charging = true;
    hero.StartCheckpointCharge(ChargingFOV, ChargingSpeedIncrease);
    RunnerEvents::Instance().OnTeamworkAlert();
  }
  if (distance > hero.RunningSpeed * kRamTime || hero.CurrentLane != 1) return;
  hero.TriggerImpactAnimation();
  Smashing = true;
}

void TeamworkCheckpoint::OnCustomTriggerExit() {
  CollidableObject::OnCustomTriggerExit();
  Leave();
}

// The charge has switched his swipes off, and without an impact no clip would switch them on again.
void TeamworkCheckpoint::Leave() {
  if (!Charging || std::exchange(left_, true)) return;
  Hero().EndCheckpointCharge();
  runnerController->characterController->ResetCheckpointHit();
  runnerController->ResetCheckPointEffectState();
  if (!Smashing) StopChargeClip();
  RunnerEvents::Instance().OnTeamworkCheckpointExit();
}

void TeamworkCheckpoint::StopChargeClip() {
  runnerController->runnerStateData->ActiveCharacter->mainCharacterAnimationController->SetFightAction(
      FightAction::None);
  runnerController->OnCheckpointEndVfx();
}

void TeamworkCheckpoint::HandleClear(ClearType type, Vec3) {
  if (type != ClearType::Shockwave) return;
  Smashing = true;
  Hero().EndCheckpointCharge();
  StopChargeClip();
}

void TeamworkCheckpoint::OnDeSpawn(PrefabPoolManager& pool) {
  CollidableObject::OnDeSpawn(pool);
  runnerController->RemovePlaceableFromUpdate(*this);
  if (Main::Instance().cameraFollowPlayer->runnerController) Leave();  // he flew over it, or it was cleared away
}

}  // namespace game
