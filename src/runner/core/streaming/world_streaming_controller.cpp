#include "runner/core/streaming/world_streaming_controller.h"

#include "data/save/login_body.h"
#include "engine/text/format.h"
#include "foundation/util/static_random.h"
#include "home/builder/builder_manager.h"
#include "progression/events/special_events_manager.h"
#include "progression/missions/main_mission_unlock_runner_mgr.h"
#include "progression/tutorial/runner_tutorials_controller.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/rz_game_manager.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/core/streaming/run_configuration.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/powers/gadget_stage_data.h"
#include "runner/powers/runner_gadgets_controller.h"
#include "shell/main.h"
#include "shell/player_data.h"

namespace game {

namespace {

using State = StreamingState;
using Types = LevelBlockTypes;

constexpr int kHeadStartStageIndex = 4;

bool InGadgetWorld(State state) { return state >= State::GadgetStart && state <= State::GadgetPortal; }
bool InSpecialEvent() { return Main::Instance().specialEventsManager->IsPlayerInSpecialEventRunner; }

}  // namespace

void WorldStreamingController::StartRun(WorldData& startWorld, bool isBossFight) {
  CurrentState = run_.runnerStateData->IsRunnerTutorialActive ? State::RunNormal
                 : isBossFight                                ? State::BossRunStart
                                                              : State::RunStart;
  Reset(startWorld);
  TimeOnWorldEnter = TimeOnBlockEnter = GameTime::Time();
  SetTimeInPreviousWorld(startWorld.Name());  // it counts as entered
}

void WorldStreamingController::Reset(WorldData& world) {
  CurrentWorldData = world;
  ShownWorldData = nullptr;
  CurrentStageIndex = 0;
  CurrentBlocksPerLevelBlocks = 0;
  run_.runnerStateData->AnalyticsLastWorldName = world.Name();
  ResetAllStages(world);
  ForceChangeStage = false;
}

void WorldStreamingController::ResetAllStages(WorldData& world) {
  auto reset = [](auto& stage) {
    if (stage) stage->Reset();
  };
  if (world.World == Worlds::World1) {
    UniverseData& universe = *run_.universeData;
    for (auto* stage : {&universe.BenchmarkStage, &universe.TutorialStage, &universe.RooftopTutorialStage,
                        &universe.GadgetTutorialStage}) {
      reset(*stage);
    }
  }
  for (auto& stage : world.Stages) reset(stage);
  for (auto& stage : world.SpecialEventStages) reset(stage);
  for (auto& stage : world.BossStages) reset(stage);
}

void WorldStreamingController::TrySetCollectionAndIndex(StageData* stage) {
  WorldData::StagePlace place = CurrentWorldData->GetStageCollection(stage);
  CurrentStageCollection = place.collection;
  if (stage) CurrentStageIndex = place.index;
}

void WorldStreamingController::ResetToStartPosition(bool resetRaceStart, bool isBossFight) {
  if (resetRaceStart) CurrentState = isBossFight ? State::BossRunStart : State::RunStart;
  Reset(*CurrentWorldData);
}

void WorldStreamingController::EndRun() {
  SetTimeInPreviousWorld(CurrentWorldData->Name());
  if (CurrentStage) SetTimeInPreviousBlock(CurrentStage->CurrentLevelBlocksType);
}

void WorldStreamingController::SetTimeInPreviousWorld(const std::string& world) {
  if (run_.IsInBenchmarkMode) return;
  run_.runnerStateData->AddWorldDuration(world, int(GameTime::Time() - TimeOnWorldEnter));
  TimeOnWorldEnter = GameTime::Time();
}

void WorldStreamingController::SetTimeInPreviousBlock(Types type) {
  if (run_.IsInBenchmarkMode) return;
  run_.runnerStateData->AddBlockDuration(type, int((GameTime::Time() - TimeOnBlockEnter) * 1000));
  TimeOnBlockEnter = GameTime::Time();
}

// --- the stage of the next block ---

StageData* WorldStreamingController::GetCurrentStage() const {
  return CurrentStageCollection && size_t(CurrentStageIndex) < CurrentStageCollection->size()
             ? (*CurrentStageCollection)[size_t(CurrentStageIndex)].Get()
             : nullptr;
}

StageData* WorldStreamingController::GivenStage(const WorldData& world) const {
  const RunnerStateData& data = *run_.runnerStateData;
  const bool onlyBeginsThere = Main::Instance().specialEventsManager->IsRunnerSpecialEventEndless();
  return data.StartWorld == &world && !onlyBeginsThere ? data.StartStage.Get() : nullptr;
}

float WorldStreamingController::LevelProgress() const {
  const RunnerStateData& data = *run_.runnerStateData;
  if (!data.StartStage || data.totalLength <= 0) return 0;
  const LevelBlockBehaviour* active = run_.ActiveLevelBlockBehaviour.Get();
  const bool isInLevel = active && active->stageData == data.StartStage;
  const auto& blocks = data.StartStage->LevelBlockItems.SelectionItems;
  const int behind = std::min(data.StartStageBlocksEntered - (isInLevel ? 1 : 0), int(blocks.size()) - 1);
  float distance = isInLevel ? run_.characterPathKinematics->WorldSpacePosition.z - active->LevelBlockPosition.z : 0;
  for (int i = 0; i < behind; ++i) distance += float(blocks[size_t(i)].ItemValue->Length);
  return distance / float(data.totalLength);
}

WorldStreamingController::NextStage WorldStreamingController::GetNextWorldStage(int& numberOfLevelBlocksRunThrough) {
  bool isNormal = true;
  RunnerStateData& data = *run_.runnerStateData;
  if (!Record().isPassBaseRunnerTutorial && run_.CanStartTutorial()) {
    run_.runnerTutorialsController->TryGetRunnerTutorialType();
    isNormal = false;
    if (run_.universeData->MainWorld == CurrentWorldData) {
      run_.runnerTutorialsController->TryToStartTutorial();
      return {*run_.universeData->TutorialStage, false};
    }
  }
  if (InGadgetWorld(CurrentState)) return {*data.GadgetStage, isNormal};
  if (CurrentState == State::BossPortal || CurrentState == State::BossCrazy || CurrentState == State::BossQTE) {
    return {*data.BossStage, false};
  }
  ++numberOfLevelBlocksRunThrough;
  if (StageIsOver()) Advance(CurrentState == State::BossNormal);
  if (int difficulty = Main::Instance().RZGameMgr->m_GmDifficultIndex;
      difficulty > 0 && CurrentStageCollection) {  // a debug panel's
    CurrentStageIndex = std::min(difficulty, int(CurrentStageCollection->size())) - 1;
  }
  StageData* stage = GetCurrentStage();
  if (!stage) {
    throw InvalidOperationError(engine::Format("Stage in {0} world config with index {1} is null",
                                               CurrentWorldData->Name(), CurrentStageIndex));
  }
  return {*stage, isNormal};
}

bool WorldStreamingController::StageIsOver() const {
  if (CurrentState == State::BossNormal) {
    const LevelBlockBehaviour* active = run_.ActiveLevelBlockBehaviour.Get();
    return !run_.bossFightController->isBossShow() && (!active || active->LevelBlock->Type == Types::BossNormal);
  }
  StageData* stage = GetCurrentStage();  // after a change of world, CurrentStage is still the old world's
  return CurrentBlockIndexInLevelBlocks >= CurrentBlocksPerLevelBlocks && stage && stage->WasLastLevelBlockSpawned();
}

void WorldStreamingController::Advance(bool afterBoss) {
  if (run_.IsInSideStageWorld()) {  // only a portal leads out of it
    CurrentState = State::SidePort;
    return;
  }
  GoToNextStage();
  bool gadgets = run_.CanSpawnGadgets(), boss = run_.CanSpawnBoss();  // both roll their chance, in this order
  if (boss)
    CurrentState = State::BossRunStart;
  else if (gadgets)
    CurrentState = State::GadgetIntro;
  else if (afterBoss)
    ForceChangeStageX(State::RunStart);
}

void WorldStreamingController::GoToNextStage() {
  int last = int(CurrentStageCollection->size()) - 1;
  if (++CurrentStageIndex > last)
    CurrentStageIndex = last;
  else
    (*CurrentStageCollection)[size_t(CurrentStageIndex)]->Reset();
}

StageData& WorldStreamingController::GoToBossStage() {
  for (size_t i = CurrentStageCollection->size(); i-- > 0;) {
    if (!(*CurrentStageCollection)[i]->BossLevelBlockStartItems.IsValid()) continue;
    CurrentStageIndex = int(i);
    break;
  }
  CurrentState = State::RacePortalTransition;
  StageData& stage = *GetCurrentStage();
  stage.Reset();
  return stage;
}

// --- the kind of the next blocks ---

void WorldStreamingController::EvaluateAndSet(StageData& stage) {
  if (!(CurrentStage == &stage)) run_.runConfiguration->ResetPreviousType();
  CurrentStage = stage;
  if (!ForceChangeStage) {
    if (CurrentBlocksPerLevelBlocks != 0 && CurrentBlockIndexInLevelBlocks < CurrentBlocksPerLevelBlocks) {
      ++CurrentBlockIndexInLevelBlocks;
      return;
    }
    if (!stage.CanSetNextLevelBlocksType()) return;
  }
  ForceChangeStage = false;
  Types type = ComputeLevelBlockType(stage);
  stage.SetCurrentLevelBlocksType(stage.IsPlain() ? Types::Basic : type);
  CurrentBlockIndexInLevelBlocks = 1;
  CurrentBlocksPerLevelBlocks = stage.BlocksInCurrentList();
  SwitchCurrentState();
}

Types WorldStreamingController::ComputeLevelBlockType(StageData& stage) {
  Types type = Types::Basic;
  switch (CurrentState) {
    case State::RunStart:
      WasPortalsRecentlyVisited = false;
      type = Types::RunStart;
      break;
    case State::RunNormal:
      if (stage.SpecificStageType != Types::None) return stage.SpecificStageType;
      type = RollLevelBlockType(stage);
      break;
    case State::RacePortalTransition:
      type = Types::PortalTransition;
      break;
    case State::BossRunStart:
      type = Types::BossStart;
      break;
    case State::BossNormal:
      type = Types::BossNormal;
      break;
    case State::BossCrazy:
      type = Types::BossCrazy;
      break;
    case State::BossQTE:
      type = Types::BossQTE;
      break;
    case State::BossPortal:
    case State::GadgetPortal:
    case State::SidePort:
      type = Types::Portal;
      break;
    case State::GadgetStart:
      type = Types::RunStart;
      break;
    case State::GadgetSpecial:
      type = Types::Special;
      break;
    case State::GadgetIntro:
      type = Types::GadgetIntro;
      break;
    default:
      break;
  }
  bool leavesEvent =
      type == Types::Special || type == Types::BossStart || type == Types::BossNormal || type == Types::PortalSideWorld;
  return leavesEvent && InSpecialEvent() ? Types::Basic : type;
}

Types WorldStreamingController::RollLevelBlockType(StageData& stage) {
  Worlds world = CurrentWorldData->World;
  bool canSpawnPortals =
      !InSpecialEvent() && MainMissionUnlockRunnerMgr::CheckIsCanTrigger(world, UnlockRunnerType::Portal);
  bool canSpawnSpecial = world != Worlds::SideWorld1 && world != Worlds::SideWorld2 &&
                         MainMissionUnlockRunnerMgr::CheckIsCanTrigger(world, UnlockRunnerType::Special);
  Types type = run_.runConfiguration->EvaluateConditions(stage.PlayerSpeed, canSpawnPortals, canSpawnSpecial);
  if (type == Types::Portal) {
    if (Main::Instance().builderManager->CurrentWorldIndex() <= 0)
      type = Types::PortalSideWorld;  // there is no other world yet
    else if (!WasPortalsRecentlyVisited)
      type = Types::Basic;
  }
  WasPortalsRecentlyVisited = true;
  return type;
}

void WorldStreamingController::SwitchCurrentState() {
  switch (CurrentState) {
    case State::RunStart:
      CurrentState = run_.CanSpawnBoss()      ? State::BossRunStart
                     : run_.CanSpawnGadgets() ? State::GadgetIntro
                                              : State::RunNormal;
      break;
    case State::RacePortalTransition:
      CurrentState = run_.CanSpawnBoss() ? State::BossRunStart : State::RunNormal;
      break;
    case State::BossRunStart:
      CurrentState = CurrentStage->BossLevelBlockNormalItems.IsValid() ? State::BossNormal : State::BossCrazy;
      break;
    case State::GadgetStart:
      CurrentState = State::GadgetNormal;
      break;
    case State::GadgetNormal:
    case State::GadgetPortal:
      CurrentState = State::GadgetSpecial;
      break;
    case State::GadgetSpecial:
      CurrentState = State::GadgetPortal;
      break;
    case State::GadgetIntro:
      CurrentState = State::RunNormal;
      break;
    case State::BossCrazy:
      CurrentState = State::BossQTE;
      break;
    case State::BossQTE:
      CurrentState = State::BossCrazy;
      break;
    default:
      break;
  }
}

void WorldStreamingController::ForceChangeStageX(State state) {
  CurrentState = state;
  ForceChangeStage = true;
}

LevelBlockData* WorldStreamingController::GetNextLevelBlock(int previousStageIndex, const LevelBlockBehaviour* previous,
                                                            StageData& stage, bool isNormalStage, Types overrideType) {
  bool sameStage = previousStageIndex == CurrentStageIndex && isNormalStage && overrideType != Types::Checkpoint;
  if (sameStage && previous && previous->LevelBlock && !previous->LevelBlock->Sucessors.empty()) {
    return StaticRandom::NextElement(previous->LevelBlock->Sucessors).Get();
  }
  return stage.GetLevelBlock(overrideType);
}

// --- other worlds ---

void WorldStreamingController::ApplyEnvironmentConfig(const WorldData& world) {
  Main::Instance().environmentShaderController->ApplyEnvironmentConfig(world.EnvironmentConfig, true);
  Main::Instance().cameraFollowPlayer->ApplyCameraFollowPlayerConfig(world.CameraFollowPlayerConfig);
  run_.SwitchEnvironmentConfig();
}

void WorldStreamingController::ShowWorld(WorldData* other) {
  if (ShownWorldData == other) return;
  ShownWorldData = other;
  ApplyEnvironmentConfig(ShownWorld());
  run_.LayRoadsideAgain();
}

void WorldStreamingController::SwitchToNewWorld(WorldData& newWorld, bool runStart, int currentSpeed,
                                                bool isBossFight) {
  CurrentState = isBossFight ? State::BossRunStart : runStart ? State::RunStart : State::RacePortalTransition;
  RunnerStateData& data = *run_.runnerStateData;
  data.PreviousWorld = data.PreviousWorld ? nullptr : CurrentWorldData;  // one way there, one way back
  data.SavePreworld = std::exchange(data.CurrentWorld, newWorld);
  SetTimeInPreviousWorld(CurrentWorldData->Name());
  Reset(newWorld);
  for (size_t i = newWorld.Stages.size(); i-- > 0;) {
    if (newWorld.Stages[i]->PlayerSpeed == currentSpeed) CurrentStageIndex = int(i);
  }
  if (StageData* given = GivenStage(newWorld)) {  // its last block has the end, so that one is run again
    const int last = int(given->LevelBlockItems.SelectionItems.size()) - 1;
    data.StartStageBlocksEntered = std::min(data.StartStageBlocksEntered, last);
    given->GoOnBehind(data.StartStageBlocksEntered);
  }
  ApplyEnvironmentConfig(newWorld);
}

void WorldStreamingController::SwitchToGadgetStage(WorldData& gadgetWorld, int currentSpeed) {
  if (EnterGadgetStage(gadgetWorld, gadgetWorld.GetTargetStageByEBSpeed(currentSpeed), currentSpeed))
    run_.runnerStateData->PreviousWorld = nullptr;
}

void WorldStreamingController::SwitchToFeverStage(WorldData& feverWorld, int currentSpeed) {
  if (feverWorld.IsValid()) EnterGadgetStage(feverWorld, feverWorld.Stages[0].Get(), currentSpeed);
}

bool WorldStreamingController::EnterGadgetStage(WorldData& world, StageData* stage, int currentSpeed) {
  if (!stage || !stage->Class().IsA(engine::ClassOf<GadgetStageData>())) return false;
  auto& gadgetStage = static_cast<GadgetStageData&>(*stage);
  SwitchToNewWorld(world, false, stage->PlayerSpeed, false);
  run_.runnerGadgetsController->SetGadgetStageLength(gadgetStage.GadgetStageLength, gadgetStage.GadgetStageChaseLength);
  RunnerStateData& data = *run_.runnerStateData;
  data.SavePreSP(currentSpeed);
  data.GadgetStage = stage;
  CurrentState = State::GadgetStart;
  return true;
}

void WorldStreamingController::TriggerHeadStart() {
  WorldData& world = *run_.runnerStateData->CurrentWorld;
  SetTimeInPreviousWorld(CurrentWorldData->Name());
  Reset(world);
  CurrentStageIndex = std::clamp(int(world.Stages.size()) - 1, 0, kHeadStartStageIndex);
  ApplyEnvironmentConfig(world);
}

}  // namespace game
