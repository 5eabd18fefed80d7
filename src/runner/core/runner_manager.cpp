#include "runner/core/runner_manager.h"

#include "audio/game_audio_event_manager.h"
#include "characters/items/player_attribute_manager.h"
#include "data/config/tables.h"
#include "engine/text/format.h"
#include "engine/text/json.h"
#include "foundation/events/common_events.h"
#include "foundation/logging/assert.h"
#include "foundation/logging/bl_log.h"
#include "foundation/prefs/user_prefs.h"
#include "home/builder/builder_manager.h"
#include "progression/events/special_events_manager.h"
#include "progression/levels/game_level_manager.h"
#include "progression/missions/main_mission_global_instance.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/missions/main_mission_unlock_runner_mgr.h"
#include "progression/missions/runner_task_data_manager.h"
#include "progression/missions/rz_token_collect_mgr.h"
#include "publisher/log_records.h"
#include "publisher/runner_report_record_manager.h"
#include "publisher/sdk_center_manager.h"
#include "runner/character/character_manager.h"
#include "runner/core/rz_game_manager.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/core/streaming/placeable_data.h"
#include "runner/effects/performance_manager.h"
#include "runner/powers/gadget_stage_data.h"
#include "runner/powers/runner_attribute_mgr.h"
#include "runner/track/raccoons/raccoon_obstacle.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/overlays/coin_change_ani_controller.h"

namespace game {

namespace {

constexpr const char* DebugForceBossFightKey = "DebugForceBossFight";
constexpr const char *DebugUniverseOverrideKey = "DebugUniverseOverride", *DebugWorldOverrideKey = "DebugWorldOverride";
constexpr const char* kUniverse = "track/universe";
constexpr int kFirstGadgetWorldId = 101;  // a level's worldId: 1 to 99 are worlds, from here on gadgets' stages

template <class T>
T* StageAs(StageData* stage) {
  return stage && stage->Class().IsA(engine::ClassOf<T>()) ? static_cast<T*>(stage) : nullptr;
}

WorldData& GetWorldByWorldType(const UniverseData& universe, Worlds type) {
  const auto found = std::ranges::find(universe.AllWorlds, type, [](const auto& world) { return world->World; });
  return found == universe.AllWorlds.end() ? *universe.MainWorld : **found;
}

WorldData* WorldOfLevel(const UniverseData& universe, const GameLevelData& level) {
  return level.worldId < 100 ? &universe.GetWorldByIndex(level.worldId - 1)
                             : universe.GetWorldForGadgetType(GadgetType(level.worldId - kFirstGadgetWorldId + 1));
}

[[maybe_unused]] const bool tellsStages = [] {
  HasStage = [](const GameLevelData& level) {
    const auto* universe = engine::Resources::Load<UniverseData>(kUniverse);
    const WorldData* world = universe ? WorldOfLevel(*universe, level) : nullptr;
    return world && world->GetStageByName(level.stageName);
  };
  return true;
}();

BossStageData& FirstBossStage(const WorldData& world) {
  if (world.BossStages.empty())
    throw InvalidOperationError(engine::Format("The world {0} has no boss stage", world.Name()));
  return *world.BossStages[0];
}

// How long a level is: all of its blocks, the last one up to the end mark.
int LevelLength(const StageData& stage) {
  const auto& items = stage.LevelBlockItems.SelectionItems;
  int length = 0;
  for (size_t i = 0; i < items.size(); ++i) {
    const LevelBlockData& block = *items[i].ItemValue;
    if (i + 1 < items.size()) {
      length += block.Length;
      continue;
    }
    auto end = std::find_if(block.Placeables.begin(), block.Placeables.end(), [](auto& placement) {
      return placement && placement->Name().starts_with("PickUp_LevelEnd");
    });
    if (end != block.Placeables.end()) length += int((*end)->Position.z);
  }
  return length;
}

}  // namespace

RunnerManager::RunnerManager() : runnerStateData(std::make_unique<RunnerStateData>()) {}

void RunnerManager::Init() {
  runnerStateData->Init();
  RunnerReportRecordManager::Instance().SetRunnerStateData(runnerStateData.get());
  Main::Instance().configDispatcher->AddGridListener(*this);
  FCEventBus& bus = *Main::Instance().eventBus;
  bus.AddListener(CommonEvents::NEW_SESSION, {this, &RunnerManager::OnNewSession});
  bus.AddListener(CommonEvents::AD_SHOW_COMPLETE, {this, &RunnerManager::OnVideoDouble});
}

// --- preparing a run ---

UniverseData& RunnerManager::GetActiveUniverse() {
  std::string chosen = UserPrefs::GetString(DebugUniverseOverrideKey);
  auto* universe =
      chosen.empty() ? nullptr : engine::Resources::Load<UniverseData>(std::string(kUniverse) + "_" + chosen);
  return universe ? *universe : *engine::Resources::Load<UniverseData>(kUniverse);
}

void RunnerManager::SetUniverseOverride(const std::string& name) {
  UserPrefs::SetString(DebugUniverseOverrideKey, name);
  UserPrefs::SetInt(DebugWorldOverrideKey, -1);
}

void RunnerManager::SetForceBossFight(bool force) { UserPrefs::SetBool(DebugForceBossFightKey, force); }
bool RunnerManager::GetForceBossFight() { return UserPrefs::GetBool(DebugForceBossFightKey); }

void RunnerManager::SetWorldOverride(int index) {
  if (UserPrefs::GetString(DebugUniverseOverrideKey) != "art") UserPrefs::SetString(DebugUniverseOverrideKey, "");
  UserPrefs::SetInt(DebugWorldOverrideKey, index);
}

void RunnerManager::PrepareMusic() {
  Main::Instance().gameAudioEventManager->PrepareMusic(FindStart(GetActiveUniverse()).world->Music.IntroAudio);
}

RunnerStateData& RunnerManager::PrepareDataForRun(bool restart, bool isTestRun) {
  Main& root = Main::Instance();
  bool benchmark = root.performanceManager->MustPerformQualityCheck();
  if (benchmark) root.performanceManager->SetDeviceQuality(Quality::High);
  UniverseData& universe = GetActiveUniverse();
  RunnerStateData& data = *runnerStateData;
  root.characterManager->ReplaceSelectedCharacter();
  data.ActiveCharacter = root.characterManager->SelectedCharacter;
  data.Reset(0, 0, restart, 0);

  const Start start = FindStart(universe);
  if (start.alone) {
    data.UnlockedWorlds = data.PooledWorlds = {start.world};
  } else {
    int last =
        std::max(start.unlockedIndex, root.builderManager->CurrentWorldIndex()) + (data.IsBossFightActive ? 1 : 0);
    data.UnlockedWorlds = universe.GetUnlockedWorlds(last);
    SetWorldsForPool(universe);
  }
  data.CurrentWorld = data.StartWorld = start.world;
  data.IsTestRun = isTestRun;
  data.RaccoonsConfigType = RaccoonsConfigType;
  data.ShouldRunBenchmark = benchmark;
  data.NumberOfRunsInRunSession = 1;
  data.IsAnalyticsBossFightActive = data.IsBossFightActive;
  return data;
}

RunnerManager::Start RunnerManager::FindStart(UniverseData& universe) {
  const RZGameManager& kind = *Main::Instance().RZGameMgr;
  if (Main::Instance().specialEventsManager->IsPlayerInSpecialEventRunner) return StartOfSpecialEvent(universe);
  if (kind.IsLevelRunnerType()) return StartOfLevel(universe);
  return kind.IsEndlessRunnerType() ? StartOfEndless(universe) : StartOfTest(universe);
}

RunnerManager::Start RunnerManager::StartOfSpecialEvent(UniverseData& universe) {
  const auto& goal = Main::Instance().specialEventsManager->CurrencyGoalState;
  if (!goal) throw InvalidOperationError("A run of the special event has no goal");
  auto found = std::find_if(universe.AllWorlds.begin(), universe.AllWorlds.end(),
                            [&](auto& w) { return w->Name() == goal->WorldName; });
  WorldData& world = found == universe.AllWorlds.end() ? *universe.MainWorld : **found;
  RunnerStateData& data = *runnerStateData;
  if (!goal->StageName.empty()) data.StartStage = world.GetStageByName(goal->StageName);
  if (!goal->StageName.empty() && goal->GoalType == GoalType::DefeatRaccoonBoss) {
    data.BossStage = StageAs<BossStageData>(data.StartStage.Get());
    data.IsBossFightActive = bool(data.BossStage);
  }
  data.SpecialEventId = std::to_string(goal->TaskId);
  return {world, 0, true};
}

RunnerManager::Start RunnerManager::StartOfLevel(UniverseData& universe) {
  const GameLevelData* level = Main::Instance().gameLevelManager->currData;
  if (!level) throw InvalidOperationError("A level run has no level");
  WorldData* world = WorldOfLevel(universe, *level);
  if (!world) throw InvalidOperationError(engine::Format("The level {0} has no world {1}", level->Id, level->worldId));
  RunnerStateData& data = *runnerStateData;
  data.StartStage = world->GetStageByName(level->stageName);
  if (!data.StartStage)
    throw InvalidOperationError(engine::Format("The world {0} has no stage {1}", world->Name(), level->stageName));
  data.totalLength = LevelLength(*data.StartStage);
  if (level->levelBoss) {
    data.BossStage = StageAs<BossStageData>(data.StartStage.Get());
    data.IsBossFightActive = bool(data.BossStage);
  }
  if (level->levelJet) data.GadgetStage = StageAs<GadgetStageData>(data.StartStage.Get());
  return {*world, 0, true};
}

RunnerManager::Start RunnerManager::StartOfEndless(UniverseData& universe) {
  Main& root = Main::Instance();
  RunnerStateData& data = *runnerStateData;
  WorldData* world = &universe.GetWorldByIndex(worldBeyondTown.value_or(root.builderManager->SelectedWorldIndex()));
  MainMissionManager& missions = *root.mainMissionManager;
  const MainMission* mission = missions.GetMainMissionConfigById(missions.CurMissionId());
  std::string target = mission && !mission->target.empty() ? mission->target[0] : "";
  // A mission that asks for a boss that can't come up by itself yet leads straight to it.
  for (Worlds boss : {Worlds::World3, Worlds::World1}) {
    if (target != "DefeatBoss" + engine::NameOf(boss) ||
        MainMissionUnlockRunnerMgr::CheckIsCanTrigger(boss, UnlockRunnerType::Boss))
      continue;
    world = &GetWorldByWorldType(universe, boss);
    data.IsFirstIntoBossFight = true;
  }
  data.BossStage = FirstBossStage(*world);
  return {*world, worldBeyondTown.value_or(root.builderManager->CurrentWorldIndex())};
}

RunnerManager::Start RunnerManager::StartOfTest(UniverseData& universe) {
  int index = UserPrefs::GetInt(DebugWorldOverrideKey, -1);
  if (index == -1)
    index = universe.IndexOf(&universe.GetWorldByIndex(Main::Instance().builderManager->SelectedWorldIndex()));
  return {universe.GetWorldByIndex(index), index};
}

void RunnerManager::SetWorldsForPool(const UniverseData& universe) {
  auto& worlds = runnerStateData->PooledWorlds;
  worlds = runnerStateData->UnlockedWorlds;
  universe.AddGadgetWorlds(worlds);
  worlds.push_back(universe.FeverWorld);
  worlds.insert(worlds.end(), universe.SideWorlds.begin(), universe.SideWorlds.end());
  worlds.push_back(universe.BossWorld);
}

// --- the run ---

void RunnerManager::StartRun() {
  Main::Instance().RZTokenCollectManager->ResetALL();
  Main::Instance().coinChangeAniController->TakeBalances();
  InRunner = true;
  isSettled_ = false;
  isDoubled_ = false;
  Main::Instance().runnerTaskDataManager->Init();
}

void RunnerManager::EndRun() {
  InRunner = false;
  DetectionMissionOnEndRun();
  runnerStateData->EndRun();
}

void RunnerManager::DetectionLevelMissionOnEndRun() {
  Main& root = Main::Instance();
  if (!root.RZGameMgr->IsLevelRunnerType()) return;
  const RunnerStateData& data = *runnerStateData;
  int baseHp = root.playerAttributeManager->m_BaseHp;
  std::pair<LevelMissonType, int> results[] = {
      {LevelMissonType::CollectionChakra, data.GoldBarsCollected},
      {LevelMissonType::KillMonster, data.RaccoonsHit},
      {LevelMissonType::KillEliteMonster, data.KillEliteCnt},
      {LevelMissonType::LimitBeBurt, data.BeHurtCnt},
      {LevelMissonType::LimitHp, baseHp == 0 ? 0 : root.runnerAttributeMgr->m_hp * 100 / baseHp},
      {LevelMissonType::LimitTimeKillBoss, 0}};
  for (auto& [type, value] : results) root.gameLevelManager->DetectionMission(type, value);
}

void RunnerManager::DetectionMissionOnEndRun() {
  if (!Main::Instance().RZGameMgr->IsLevelRunnerType()) return;
  const GameLevelManager& levels = *Main::Instance().gameLevelManager;
  RunnerReportRecordManager& report = RunnerReportRecordManager::Instance();
  SdkCenterManager& sdk = SdkCenterManager::Instance();
  constexpr int kLost = 30001, kWon = 40001;
  if (levels.IsVectory) {
    report.ExitRun();
    sdk.ReportAliCloudEvent2(AliCloudEvent2::gamelevel_complete, AliCloudLogGameLevelPass());
  }
  sdk.ReportAliCloudEvent2(AliCloudEvent2::gamelevel_whole,
                           AliCloudLogGameLevelWhole(levels.IsVectory ? kWon : kLost, levels.currData->Id));
  BlLog::Error(" RunnerReportRecordManager.Instance.CostTime: {0}", report.CostTime);
  sdk.ReportSdkEvent(LorvekSdkEvent::TaskEnd, LorvekSdkTaskState(levels.IsVectory ? 0 : 1, 1, report.CostTime));
}

// --- remote configuration ---

void RunnerManager::UpdateGridConfig(const engine::Json& grid) {
  const engine::Json& game = grid["ext"]["gE"];
  TrySetGetMoreGadgetsConfiguration(game["rGC"]);
  RaccoonsConfigType = AddOnConfig::ParseRaccoonConfigType(game["rBRC"].AsText());
}

void RunnerManager::TrySetGetMoreGadgetsConfiguration(const engine::Json& config) {
  GetMoreGadgetsConfig& offer = getMoreGadgetsConfig;
  const std::string& type = config["t"].AsText();
  if (type == "no-gadget") offer.CanShowGadget = false;
  if (type == "no-popup") offer.CanShowPopup = false;
  bool tokens = type == "popup-tokens" || type == "popup-tokens-capped", video = type == "popup-video",
       mixed = type == "popup-mixed";
  if (!tokens && !video && !mixed) return;
  offer.CanShowTokens = tokens || mixed;
  offer.CanShowVideo = video || mixed;
  offer.MaxShowAmountPerSession = 0;
  engine::ParseNumber(ScalarText(config["mSA"]), offer.MaxShowAmountPerSession);
}

}  // namespace game
