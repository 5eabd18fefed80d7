// The run's endless track: a chain of level blocks that grows ahead of the hero and goes behind him, the origin that
// follows him, how fast he runs and what may come up.
#include "engine/drawing/renderer.h"
#include "engine/geometry/random.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "foundation/logging/bl_log.h"
#include "progression/events/special_events_manager.h"
#include "progression/levels/game_level_manager.h"
#include "progression/tutorial/runner_tutorials_controller.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/core/collision/collision_controller.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_events.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/rz_game_manager.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/core/streaming/run_configuration.h"
#include "runner/core/streaming/world_streaming_controller.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/effects/projectile_controller.h"
#include "runner/effects/vfx_manager.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;
using Types = LevelBlockTypes;

namespace {

constexpr float kMostDistance = 4000;                   // from the origin; further out positions lose their precision
constexpr float kDistanceAfterOffset = 3;               // of the hero from the origin
constexpr float kBlockStays = 5, kBlockStaysLong = 20;  // behind the hero
constexpr float kObjectStaysLong = 20;                  // behind him, too
constexpr int kIntoScreenChance = 26;                   // percent of the raccoons that are hit

bool AllowsCheckpoint(Types current) {
  switch (current) {
    case Types::RunStart:
    case Types::Special:
    case Types::Boss:
    case Types::PortalTransition:
    case Types::BossStart:
    case Types::BossCrazy:
    case Types::BossNormal:
    case Types::BossQTE:
      return false;
    default:
      return true;
  }
}

}  // namespace

// --- each frame ---

void RunnerController::UpdateTrack() {
  TryToOffsetTheGameTo000();
  PreviousWorldSpacePosition = characterPathKinematics->WorldSpacePosition;
  CheckAndDeleteUnusedLevelBlocks();
  GenerateLevelBlocksToZPosition(PreviousWorldSpacePosition.z +
                                 worldStreamingController->CurrentWorldData->MaxViewDistancePerf());
  TryToSpawnPlaceables();
  const Vec3 extents = collisionController->BoxExtents;
  const float step = GameTime::DeltaTime() * float(worldStreamingController->CurrentWorldData->PlayerMaximumSpeed);
  MoveObstaclesToNearObstaclesPool(std::max(1.0f, std::max({extents.x, extents.y, extents.z}) + step + 1));
  RemoveObstaclesFromTracking(CurrentDespawnDistance);
}

void RunnerController::TryToSpawnPlaceables() {
  if (DontSpawnPlaceables) {
    CurrentSpawningLevelBlockBehaviour = LastGeneratedLevelBlockBehaviour;  // the blocks before it are given up
    return;
  }
  const float distance = worldStreamingController->CurrentWorldData->MaxViewDistancePerf();
  while (CurrentSpawningLevelBlockBehaviour && CurrentSpawningLevelBlockBehaviour->SpawnPlaceables(distance)) {
    CurrentSpawningLevelBlockBehaviour = CurrentSpawningLevelBlockBehaviour->Next();
  }
}

void RunnerController::TryToOffsetTheGameTo000() {
  if (characterPathKinematics->CurrentLanePosition.z > kMostDistance) OffsetTo000();
}

void RunnerController::OffsetTo000() {
  Vec3 offset(0, 0, kDistanceAfterOffset - characterPathKinematics->WorldSpacePosition.z);
  PreviousWorldSpacePosition += offset;
  characterPathKinematics->OffsetTo000(offset);
  Main::Instance().environmentShaderController->OffsetTo000(offset);
  if (characterController) characterController->HideFeverScenceFxs();
  bossFightController->ResetBossPositionToCharacterPosition();
  projectileController->Offset(offset);
  engine::ShiftEffects(offset);
  RunnerEvents::Instance().OnOffsetTo000(offset);
  for (auto& block : LevelBlockBehavioursReadyForDeletion) block->OffsetLaneMeshes(offset);
  for (LevelBlockBehaviour* block = ActiveLevelBlockBehaviour.Get(); block; block = block->Next())
    block->OffsetLaneMeshes(offset);
  OffsetObjects(offset);
}

// --- level blocks ---

void RunnerController::LoadInitialWorldLevelBlock(StageData* stage) {
  worldStreamingController->TrySetCollectionAndIndex(stage);
  LevelBlockBehaviour& first = GenerateNewLevelBlock(nullptr, stage);
  LastGeneratedLevelBlockBehaviour = first;
  SetActiveLevelBlockBehaviour(first);
  GenerateLevelBlocksToZPosition(worldStreamingController->CurrentWorldData->MaxViewDistancePerf());
  characterPathKinematics->SetInitialPathMesh(first);
}

void RunnerController::GenerateLevelBlocksToZPosition(float z) {
  while (z > LastGeneratedLevelBlockBehaviour->EndPosition.z) {
    StageData* stage = worldStreamingController->GivenStage(*worldStreamingController->CurrentWorldData);
    LastGeneratedLevelBlockBehaviour = GenerateNewLevelBlock(LastGeneratedLevelBlockBehaviour.Get(), stage);
  }
}

LevelBlockBehaviour& RunnerController::GenerateNewLevelBlock(LevelBlockBehaviour* previous, StageData* stage) {
  WorldStreamingController& streaming = *worldStreamingController;
  const SpecialEventsManager& events = *Main::Instance().specialEventsManager;
  int previousStageIndex = streaming.CurrentStageIndex;
  WorldData& world = *streaming.CurrentWorldData;
  bool isNormalStage = true;
  if (stage && stage->IsPlain()) {
    streaming.SetBasicCurrentState();
    stage = nullptr;
  }
  if (runnerStateData->ShouldRunBenchmark) stage = universeData->BenchmarkStage.Get();
  bool endlessEvent = events.IsRunnerSpecialEventEndless();
  if (endlessEvent) stage = nullptr;
  if (!stage) {
    auto next = streaming.GetNextWorldStage(LastLoadedLevelBlockIndex);
    stage = &next.stage;
    isNormalStage = next.isNormal;
  }
  if (runnerStateData->IsFirstIntoBossFight && !endlessEvent) {
    stage = &streaming.GoToBossStage();
    runnerStateData->IsFirstIntoBossFight = false;
  }
  SetCurrentSpeed(stage->PlayerSpeed);
  runnerStateData->NumOfLevelBlocksRunTrough = LastLoadedLevelBlockIndex;

  Types overrideType = TryGetCheckpointType(*stage);
  if (overrideType == Types::None) streaming.EvaluateAndSet(*stage);
  LevelBlockData* data = streaming.GetNextLevelBlock(previousStageIndex, previous, *stage, isNormalStage, overrideType);
  if (!data || data->Length <= 0)
    throw InvalidOperationError(engine::Format("The stage {0} has no level block", stage->Name()));
  LevelBlockBehaviour& block = prefabPoolManager->SpawnLevelBlockBehaviour();
  block.Init(*data, previous, *stage, world, *this, PositionOffset, LastLoadedLevelBlockIndex);
  if (previous) previous->AddChild(block);
  if (!CurrentSpawningLevelBlockBehaviour) CurrentSpawningLevelBlockBehaviour = block;
  return block;
}

Types RunnerController::TryGetCheckpointType(const StageData& stage) {
  if (!stage.CheckpointLevelBlockItems.IsValid() || !AllowsCheckpoint(stage.CurrentLevelBlocksType)) return Types::None;
  if (!runConfiguration->CanSpawnCheckpoint(LastLoadedLevelBlockIndex, LastCheckpointLevelBlockIndex))
    return Types::None;
  bool again = std::exchange(LastCheckpointLevelBlockIndex, LastLoadedLevelBlockIndex) == LastLoadedLevelBlockIndex;
  return again ? Types::None : Types::Checkpoint;
}

void RunnerController::SetActiveLevelBlockBehaviour(LevelBlockBehaviour& block) {
  ActiveLevelBlockBehaviour = block;
  if (block.stageData == runnerStateData->StartStage) ++runnerStateData->StartStageBlocksEntered;
  block.OnEnter();
  runnerStateData->CurrentBlockId = block.LevelBlock->Name();
  worldStreamingController->SetTimeInPreviousBlock(runnerStateData->CurrentSegmentType);
  runnerStateData->CurrentSegmentType = block.LevelBlock->Type;
  if (block.LevelBlock->Type != Types::BossStart) return;
  bossFightController->IniActiveBossData();
  bossFightController->StartRun();
}

void RunnerController::GenerateLevelBlockbehindBoss() {
  characterPathKinematics->ClearDynamicTriggers();
  RemoveAllLevelBlocks();
  OffsetTo000();
  LoadInitialWorldLevelBlock(nullptr);
}

void RunnerController::LayRoadsideAgain() {
  RemoveProps();
  for (auto& block : LevelBlockBehavioursReadyForDeletion) block->LayRoadsideAgain();
  for (LevelBlockBehaviour* block = ActiveLevelBlockBehaviour.Get(); block; block = block->Next())
    block->LayRoadsideAgain();
}

void RunnerController::SetPlayerAtNextLevelBlock() {
  LevelBlockBehaviour& left = *ActiveLevelBlockBehaviour;
  LevelBlockBehaviour* next = left.Next();
  if (!next) {
    throw std::out_of_range(engine::Format(
        "Step to long! NonScaledDeltaTime: {0} DeltaTime: {1} Current speed: {2} Current level block {3}",
        GameTime::NonScaledDeltaTime(), GameTime::DeltaTime(), characterPathKinematics->CurrentSpeed,
        left.LevelBlock->Name()));
  }
  SetActiveLevelBlockBehaviour(*next);
  characterPathKinematics->SetNextPathMesh(*next);
  LevelBlockBehavioursReadyForDeletion.push_back(left);
}

void RunnerController::CheckAndDeleteUnusedLevelBlocks() {  // one a frame
  if (LevelBlockBehavioursReadyForDeletion.empty()) return;
  LevelBlockBehaviour& first = *LevelBlockBehavioursReadyForDeletion[0];
  if (first.EndPosition.z >= characterPathKinematics->WorldSpacePosition.z - LevelBlockRemoveDistance) return;
  prefabPoolManager->Despawn(first);
  LevelBlockBehavioursReadyForDeletion.erase(LevelBlockBehavioursReadyForDeletion.begin());
}

void RunnerController::RemoveAllLevelBlocks() {
  vfxManager->CleanupDelayedDespawns();
  DespawnLevelBlocks();
  LevelBlockBehavioursReadyForDeletion.clear();
  RemoveObjects();
  CurrentSpawningLevelBlockBehaviour = ActiveLevelBlockBehaviour = LastGeneratedLevelBlockBehaviour = nullptr;
}

void RunnerController::DespawnLevelBlocks() {
  projectileController->StopAndClearProjectiles();  // they clear what stands on the blocks
  for (auto& block : LevelBlockBehavioursReadyForDeletion) prefabPoolManager->Despawn(*block);
  for (LevelBlockBehaviour* block = ActiveLevelBlockBehaviour.Get(); block;) {
    LevelBlockBehaviour* next = block->Next();
    prefabPoolManager->Despawn(*block);
    block = next;
  }
}

void RunnerController::SetIncreasedDespawnDistance(bool increased) {
  CurrentDespawnDistance = increased ? kObjectStaysLong : worldStreamingController->CurrentWorldData->DespawnDistance;
  LevelBlockRemoveDistance = increased ? kBlockStaysLong : kBlockStays;
}

// --- speed, and what may come up ---

int RunnerController::CurrentSpeed() {
  const int chosen = Main::Instance().RZGameMgr->m_GmCurrentSpeed;  // by a debug panel
  if (chosen != -1) m_CurrentSpeed = chosen;
  return m_CurrentSpeed;
}

void RunnerController::SetCurrentSpeed(int speed) {
  if (speed < m_CurrentSpeed) BlLog::Warn("有问题！！！:{0}", speed);
  RZGameManager& kind = *Main::Instance().RZGameMgr;
  const int chosen = std::exchange(kind.m_GmCurrentSpeed, -1);
  m_CurrentSpeed = chosen != -1 ? chosen : speed;
  kind.SetSpeedForLevelDifficult(m_CurrentSpeed);
  runnerStateData->CurrentSpeed = m_CurrentSpeed;
}

bool RunnerController::CanStartTutorial() const {
  return !runnerStateData->IsBossFightActive && !runnerStateData->IsSpecialEvent() && !IsInBenchmarkMode;
}

// Only for the gadget's tutorial: players find the jetbike as a thing placed in ordinary blocks.
bool RunnerController::CanSpawnGadgets() {
  return runnerTutorialsController->IsGadgetTutorialInProgress() && !runnerStateData->IsSpecialEvent() &&
         !runnerStateData->IsBossFightActive && !runnerStateData->IsTestRun &&
         runConfiguration->EvaluateGadgetConditions();
}

bool RunnerController::CanKnockRaccoonsIntoScreen() {
  if (InGadgetStage || runnerStateData->IsBossFightActive || runnerStateData->IsRunnerTutorialActive) return false;
  return _canKnockRaccoonsIntoScreen && engine::Random::Shared().Range(0, 100) < kIntoScreenChance;
}

bool RunnerController::IsGuideLevel() const {
  const GameLevelData* level = Main::Instance().gameLevelManager->currData;
  return level && level->Id == 1;
}

}  // namespace game
