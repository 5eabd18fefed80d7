#include "runner/core/run_track.h"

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
#include "runner/track/triggers/drown_trigger.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;
using Types = LevelBlockTypes;

namespace {

constexpr int kFirstSpeed = 14;
constexpr float kMostDistance = 4000;      // when he is so far out, the world is moved back: positions lose precision
constexpr float kDistanceAfterOffset = 3;  // he is then so far past the origin
constexpr float kBlockStays = 5, kBlockStaysLong = 20;  // behind the hero
constexpr float kObjectStaysLong = 20;                  // behind him, too
constexpr int kIntoScreenChance = 26;                   // percent of the raccoons that are hit
constexpr float kShortestRoof = 10;                     // he is set down on no shorter one
constexpr float kProbeHeight = 30;                      // roofs are looked for from there down
constexpr float kOntoRoof = 0.5f;                       // behind its edge
constexpr float kBeforeWater = 20;                      // a save-me never puts him this close before water
constexpr float kAfterWater = 1;                        // it puts him so far behind it instead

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

void RunTrack::ResetTrack(Vec3 start) {
  PositionOffset = start;
  LastLoadedLevelBlockIndex = LastCheckpointLevelBlockIndex = 0;
  m_CurrentSpeed = kFirstSpeed;
  RemoveAllLevelBlocks();
}

// --- each frame ---

void RunTrack::UpdateTrack() {
  TryToOffsetTheGameTo000();
  PreviousWorldSpacePosition = run_.characterPathKinematics->WorldSpacePosition;
  CheckAndDeleteUnusedLevelBlocks();
  const float distance = run_.worldStreamingController->CurrentWorldData->MaxViewDistancePerf();
  GenerateLevelBlocksToZPosition(PreviousWorldSpacePosition.z + distance);
  TryToSpawnPlaceables(distance);
  const Vec3 extents = run_.collisionController->BoxExtents;
  const float step = GameTime::DeltaTime() * float(run_.worldStreamingController->CurrentWorldData->PlayerMaximumSpeed);
  MoveObstaclesToNearObstaclesPool(std::max(1.0f, std::max({extents.x, extents.y, extents.z}) + step + 1));
  RemoveObstaclesFromTracking(CurrentDespawnDistance);
}

void RunTrack::TryToSpawnPlaceables(float distance) {
  if (DontSpawnPlaceables) {
    CurrentSpawningLevelBlockBehaviour = LastGeneratedLevelBlockBehaviour;  // the blocks before it are given up
    return;
  }
  while (CurrentSpawningLevelBlockBehaviour && CurrentSpawningLevelBlockBehaviour->SpawnPlaceables(distance)) {
    CurrentSpawningLevelBlockBehaviour = CurrentSpawningLevelBlockBehaviour->Next();
  }
}

void RunTrack::TryToOffsetTheGameTo000() {
  if (run_.characterPathKinematics->CurrentLanePosition.z > kMostDistance) OffsetTo000();
}

void RunTrack::OffsetTo000() {
  Vec3 offset(0, 0, kDistanceAfterOffset - run_.characterPathKinematics->WorldSpacePosition.z);
  PreviousWorldSpacePosition += offset;
  run_.characterPathKinematics->OffsetTo000(offset);
  Main::Instance().environmentShaderController->OffsetTo000(offset);
  if (run_.characterController) run_.characterController->HideFeverScenceFxs();
  run_.bossFightController->ResetBossPositionToCharacterPosition();
  run_.projectileController->Offset(offset);
  engine::ShiftEffects(offset);
  RunnerEvents::Instance().OnOffsetTo000(offset);
  for (auto& block : LevelBlockBehavioursReadyForDeletion) block->OffsetLaneMeshes(offset);
  for (LevelBlockBehaviour* block = ActiveLevelBlockBehaviour.Get(); block; block = block->Next())
    block->OffsetLaneMeshes(offset);
  OffsetObjects(offset);
}

// --- level blocks ---

void RunTrack::LoadInitialWorldLevelBlock(StageData* stage) {
  run_.worldStreamingController->TrySetCollectionAndIndex(stage);
  LevelBlockBehaviour& first = GenerateNewLevelBlock(nullptr, stage);
  LastGeneratedLevelBlockBehaviour = first;
  SetActiveLevelBlockBehaviour(first);
  GenerateLevelBlocksToZPosition(run_.worldStreamingController->CurrentWorldData->MaxViewDistancePerf());
  run_.characterPathKinematics->SetInitialPathMesh(first);
}

void RunTrack::GenerateLevelBlocksToZPosition(float z) {
  while (z > LastGeneratedLevelBlockBehaviour->EndPosition.z) {
    StageData* stage = run_.worldStreamingController->GivenStage(*run_.worldStreamingController->CurrentWorldData);
    LastGeneratedLevelBlockBehaviour = GenerateNewLevelBlock(LastGeneratedLevelBlockBehaviour.Get(), stage);
  }
}

LevelBlockBehaviour& RunTrack::GenerateNewLevelBlock(LevelBlockBehaviour* previous, StageData* stage) {
  WorldStreamingController& streaming = *run_.worldStreamingController;
  const SpecialEventsManager& events = *Main::Instance().specialEventsManager;
  int previousStageIndex = streaming.CurrentStageIndex;
  WorldData& world = *streaming.CurrentWorldData;
  bool isNormalStage = true;
  if (stage && stage->IsPlain()) {
    streaming.SetBasicCurrentState();
    stage = nullptr;
  }
  if (run_.runnerStateData->ShouldRunBenchmark) stage = run_.universeData->BenchmarkStage.Get();
  bool endlessEvent = events.IsRunnerSpecialEventEndless();
  if (endlessEvent) stage = nullptr;
  if (!stage) {
    auto next = streaming.GetNextWorldStage(LastLoadedLevelBlockIndex);
    stage = &next.stage;
    isNormalStage = next.isNormal;
  }
  if (run_.runnerStateData->IsFirstIntoBossFight && !endlessEvent) {
    stage = &streaming.GoToBossStage();
    run_.runnerStateData->IsFirstIntoBossFight = false;
  }
  SetCurrentSpeed(stage->PlayerSpeed);
  run_.runnerStateData->NumOfLevelBlocksRunTrough = LastLoadedLevelBlockIndex;

  Types overrideType = TryGetCheckpointType(*stage);
  if (overrideType == Types::None) streaming.EvaluateAndSet(*stage);
  LevelBlockData* data = streaming.GetNextLevelBlock(previousStageIndex, previous, *stage, isNormalStage, overrideType);
  if (!data || data->Length <= 0)
    throw InvalidOperationError(engine::Format("The stage {0} has no level block", stage->Name()));
  LevelBlockBehaviour& block = run_.prefabPoolManager->SpawnLevelBlockBehaviour();
  block.Init(*data, previous, *stage, world, run_, PositionOffset, LastLoadedLevelBlockIndex);
  if (previous) previous->AddChild(block);
  if (!CurrentSpawningLevelBlockBehaviour) CurrentSpawningLevelBlockBehaviour = block;
  return block;
}

Types RunTrack::TryGetCheckpointType(const StageData& stage) {
  if (!stage.CheckpointLevelBlockItems.IsValid() || !AllowsCheckpoint(stage.CurrentLevelBlocksType)) return Types::None;
  if (!run_.runConfiguration->CanSpawnCheckpoint(LastLoadedLevelBlockIndex, LastCheckpointLevelBlockIndex))
    return Types::None;
  bool again = std::exchange(LastCheckpointLevelBlockIndex, LastLoadedLevelBlockIndex) == LastLoadedLevelBlockIndex;
  return again ? Types::None : Types::Checkpoint;
}

void RunTrack::SetActiveLevelBlockBehaviour(LevelBlockBehaviour& block) {
  ActiveLevelBlockBehaviour = block;
  if (block.stageData == run_.runnerStateData->StartStage) ++run_.runnerStateData->StartStageBlocksEntered;
  block.OnEnter();
  run_.runnerStateData->CurrentBlockId = block.LevelBlock->Name();
  run_.worldStreamingController->SetTimeInPreviousBlock(run_.runnerStateData->CurrentSegmentType);
  run_.runnerStateData->CurrentSegmentType = block.LevelBlock->Type;
  if (block.LevelBlock->Type != Types::BossStart) return;
  run_.bossFightController->IniActiveBossData();
  run_.bossFightController->StartRun();
}

void RunTrack::GenerateLevelBlockbehindBoss() {
  run_.characterPathKinematics->ClearDynamicTriggers();
  run_.characterPathKinematics->EndSetPieces();  // what would end them goes with the road
  RemoveAllLevelBlocks();
  OffsetTo000();
  LoadInitialWorldLevelBlock(nullptr);
}

void RunTrack::LayRoadsideAgain() {
  RemoveProps();
  for (auto& block : LevelBlockBehavioursReadyForDeletion) block->LayRoadsideAgain();
  for (LevelBlockBehaviour* block = ActiveLevelBlockBehaviour.Get(); block; block = block->Next())
    block->LayRoadsideAgain();
}

void RunTrack::SetPlayerAtNextLevelBlock() {
  LevelBlockBehaviour& left = *ActiveLevelBlockBehaviour;
  LevelBlockBehaviour* next = left.Next();
  if (!next) {
    throw std::out_of_range(engine::Format(
        "Step to long! NonScaledDeltaTime: {0} DeltaTime: {1} Current speed: {2} Current level block {3}",
        GameTime::NonScaledDeltaTime(), GameTime::DeltaTime(), run_.characterPathKinematics->CurrentSpeed,
        left.LevelBlock->Name()));
  }
  SetActiveLevelBlockBehaviour(*next);
  run_.characterPathKinematics->SetNextPathMesh(*next);
  LevelBlockBehavioursReadyForDeletion.push_back(left);
}

void RunTrack::CheckAndDeleteUnusedLevelBlocks() {  // one a frame
  if (LevelBlockBehavioursReadyForDeletion.empty()) return;
  LevelBlockBehaviour& first = *LevelBlockBehavioursReadyForDeletion[0];
  if (first.EndPosition.z >= run_.characterPathKinematics->WorldSpacePosition.z - LevelBlockRemoveDistance) return;
  run_.prefabPoolManager->Despawn(first);
  LevelBlockBehavioursReadyForDeletion.erase(LevelBlockBehavioursReadyForDeletion.begin());
}

void RunTrack::RemoveAllLevelBlocks() {
  run_.vfxManager->CleanupDelayedDespawns();
  DespawnLevelBlocks();
  LevelBlockBehavioursReadyForDeletion.clear();
  RemoveObjects();
  CurrentSpawningLevelBlockBehaviour = ActiveLevelBlockBehaviour = LastGeneratedLevelBlockBehaviour = nullptr;
}

void RunTrack::HideAllObjects() {
  run_.vfxManager->CleanupDelayedDespawns();
  DespawnLevelBlocks();
  HideObjects();
}

void RunTrack::DespawnLevelBlocks() {
  run_.projectileController->StopAndClearProjectiles();  // they clear what stands on the blocks
  for (auto& block : LevelBlockBehavioursReadyForDeletion) run_.prefabPoolManager->Despawn(*block);
  for (LevelBlockBehaviour* block = ActiveLevelBlockBehaviour.Get(); block;) {
    LevelBlockBehaviour* next = block->Next();
    run_.prefabPoolManager->Despawn(*block);
    block = next;
  }
}

void RunTrack::PutOffCheckpoint() { LastCheckpointLevelBlockIndex = LastLoadedLevelBlockIndex; }

void RunTrack::SetIncreasedDespawnDistance(bool increased) {
  CurrentDespawnDistance =
      increased ? kObjectStaysLong : run_.worldStreamingController->CurrentWorldData->DespawnDistance;
  LevelBlockRemoveDistance = increased ? kBlockStaysLong : kBlockStays;
}

// --- speed, and what may come up ---

int RunTrack::CurrentSpeed() {
  const int chosen = Main::Instance().RZGameMgr->m_GmCurrentSpeed;  // by a debug panel
  if (chosen != -1) m_CurrentSpeed = chosen;
  return m_CurrentSpeed;
}

void RunTrack::SetCurrentSpeed(int speed) {
  if (speed < m_CurrentSpeed) BlLog::Warn("有问题！！！:{0}", speed);
  RZGameManager& kind = *Main::Instance().RZGameMgr;
  const int chosen = std::exchange(kind.m_GmCurrentSpeed, -1);
  m_CurrentSpeed = chosen != -1 ? chosen : speed;
  kind.SetSpeedForLevelDifficult(m_CurrentSpeed);
  run_.runnerStateData->CurrentSpeed = m_CurrentSpeed;
}

bool RunTrack::CanStartTutorial() const {
  return !run_.runnerStateData->IsBossFightActive && !run_.runnerStateData->IsSpecialEvent() && !run_.IsInBenchmarkMode;
}

// Only for the gadget's tutorial: players find the jetbike as a thing placed in ordinary blocks.
bool RunTrack::CanSpawnGadgets() {
  return run_.runnerTutorialsController->IsGadgetTutorialInProgress() && !run_.runnerStateData->IsSpecialEvent() &&
         !run_.runnerStateData->IsBossFightActive && !run_.runnerStateData->IsTestRun &&
         run_.runConfiguration->EvaluateGadgetConditions();
}

bool RunTrack::CanKnockRaccoonsIntoScreen() {
  if (run_.InGadgetStage || run_.runnerStateData->IsBossFightActive || run_.runnerStateData->IsRunnerTutorialActive)
    return false;
  return _canKnockRaccoonsIntoScreen && engine::Random::Shared().Range(0, 100) < kIntoScreenChance;
}

bool RunTrack::IsGuideLevel() const {
  const GameLevelData* level = Main::Instance().gameLevelManager->currData;
  return level && level->Id == 1;
}

// --- where he can go on after a crash: in the middle of the road, on a roof, behind the water ---

bool RunTrack::FindSafePosition(Vec3& position) {
  position.x = 0;
  position.y += 1;
  if (run_.characterPathKinematics->RooftopHeight > 0) return FindSafePositionOnRooftop(position);
  if (run_.worldStreamingController->CurrentWorldData->World == Worlds::SideWorld1) {
    FindSafePositionInDrowns(position);
  } else {
    run_.characterPathKinematics->RooftopHeight = 0;
  }
  position.y = 0;
  return true;
}

// On the first long roof ahead of him, else on the last one behind him.
bool RunTrack::FindSafePositionOnRooftop(Vec3& position) {
  const PlaceableObject* roof = nullptr;
  auto isRoof = [](const PlaceableObject& object) {
    return object.Class().IsA(engine::ClassOf<CollidableObject>()) && object.ObstacleSize.z >= kShortestRoof &&
           static_cast<const CollidableObject&>(object).CollidableType == CollidableTypes::Rooftop;
  };
  auto isAhead = [&] { return roof && roof->Node().Position().z >= position.z; };
  for (size_t i = 0; i < NearObstacles.size() && !isAhead(); ++i)
    if (isRoof(*NearObstacles[i])) roof = NearObstacles[i].Get();
  if (!isAhead()) {
    auto far = std::find_if(LowFarAwayObjects.begin(), LowFarAwayObjects.end(), [&](auto& o) { return isRoof(*o); });
    if (far != LowFarAwayObjects.end()) roof = far->Get();
  }
  if (!roof) return false;
  Vec3 onRoof = roof->Node().Position();
  if (!FindSafePositionOnRooftopObstacle(onRoof)) return false;
  position = onRoof;
  return true;
}

bool RunTrack::FindSafePositionOnRooftopObstacle(Vec3& position) {
  position.z += kOntoRoof;
  bool found = false;
  for (Placeables* list : {&NearObstacles, &LowFarAwayObjects}) {
    Vec3 ground(position.x, kProbeHeight, position.z);
    if (!run_.collisionController->FindGroundPosition(ground, false, *list)) continue;
    position.y = found ? std::max(position.y, ground.y) : ground.y;
    found = true;
  }
  return found;
}

void RunTrack::FindSafePositionInDrowns(Vec3& position) {
  std::vector<const PlaceableObject*> waters;
  for (Placeables* list : {&NearObstacles, &LowFarAwayObjects})
    for (auto& object : *list)
      if (object->Class().IsA(engine::ClassOf<DrownTrigger>()) && std::abs(object->Node().Position().x) < 1)
        waters.push_back(object.Get());
  for (;;) {
    auto water = std::find_if(waters.begin(), waters.end(), [&](const PlaceableObject* object) {
      const float begin = object->Node().Position().z;
      return begin - kBeforeWater < position.z && position.z < begin + object->ObstacleSize.z;
    });
    if (water == waters.end()) return;
    position.z = (*water)->Node().Position().z + (*water)->ObstacleSize.z + kAfterWater;
    waters.erase(water);
  }
}

}  // namespace game
