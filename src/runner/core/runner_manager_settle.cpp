// How a run is settled: all that it has earned is credited at once, in one save.
#include "data/config/run_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "data/save/net_mgr.h"
#include "foundation/events/common_events.h"
#include "foundation/logging/bl_log.h"
#include "popups/ziz_shop_lottery_state.h"
#include "progression/events/special_events_manager.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "progression/levels/game_level_manager.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/missions/runner_task_data_manager.h"
#include "progression/missions/rz_token_collect_mgr.h"
#include "progression/rewards/boxes_manager.h"
#include "publisher/runner_report_record_manager.h"
#include "runner/core/runner_manager.h"
#include "runner/core/rz_game_manager.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"
#include "shops/arena/ziz_main_manager.h"

namespace game {

namespace {

constexpr const char* kDoubleGold = "102";  // the reward video of the end of a run

using Reason = GameItemChangedReason;

void CountRun(bool isSpecialEvent) {
  LoginBody& record = Record();
  ++record.enterEndlessCount;
  if (isSpecialEvent) {
    ++record.isFirstSpecalEvent;
  } else {
    ++record.nomalEndlessCount;
    ++record.guideEndlessCount;
  }
  NetMgr::Instance().SaveToServer(UpdateType::isPassBaseRunnerTutorial, 1);
  NetMgr::Instance().SaveToServer(UpdateType::enterLevelCount, record.enterEndlessCount);
}

// In the guide's step about boxes exactly one fills, whatever the run brought and the bar held.
RaccoonHarvest HarvestOf(const RunnerStateData& run) {
  const Main& root = Main::Instance();
  const BoxesManager& boxes = *root.boxesManager;
  RaccoonHarvest harvest{.count = run.RaccoonsHitCollectedAndCredited(),
                         .perBox = boxes.RaccoonsPerBox(),
                         .previousBalance = boxes.CurRaccoonsHit,
                         .previousBoxes = boxes.GetBoxAmountByType(BoxType::Raccoon),
                         .boxWaited = boxes.IsCanShowOpenBoxRedPos()};
  if (root.viVivorGuideMgr->IsGameOverBoxGuide()) {
    harvest.perBox = harvest.count = std::max(harvest.count, 1);
    harvest.previousBalance = 0;
  }
  return harvest;
}

void CreditRaccoons(const RaccoonHarvest& harvest) {
  if (harvest.perBox < 1) return BlLog::ErrorT("RunnerManager", "a box can't take {0} raccoons", harvest.perBox);
  BoxesManager& boxes = *Main::Instance().boxesManager;
  const int amount = harvest.previousBalance + harvest.count;
  boxes.SetRaccoonsHit(amount % harvest.perBox);
  boxes.AddRaccoonBox(amount / harvest.perBox, "beat");
}

// The chests that gadget stages and bosses gave wait in the queue of the screen that opens them.
void KeepChests(const RunnerStateData& run) {
  ZIZShopLotteryState& chests = Main::Instance().gameStateManager->StateOf<ZIZShopLotteryState>();
  const auto keep = [&](const std::vector<int>& boxes, std::vector<int> LevelDifficultData::*rewards) {
    for (int box : boxes)
      if (const auto* row = LevelDifficultDataMgr::Find(box)) chests.AddLotteries(row->*rewards);
  };
  keep(run.GadgetsBox, &LevelDifficultData::Mountreward);
  keep(run.BossBox, &LevelDifficultData::Bossreward);
}

// The victory's star comes first: it tells the first victory, which pays more, from later ones.
ItemPairs CreditLevel(RunnerManager& runs) {
  Main& root = Main::Instance();
  GameLevelManager& levels = *root.gameLevelManager;
  if (!levels.IsVectory || !levels.CurrLevelInfo()) return {};
  levels.AddDefaultStar();
  root.rzItemMgr->AddItems(levels.WonReward(), Reason::GameLevel);
  runs.DetectionLevelMissionOnEndRun();
  return levels.WonReward();
}

}  // namespace

const RunReceipt& RunnerManager::SettleRun(bool isCancelled) {
  if (std::exchange(isSettled_, true)) return receipt_;
  Main& root = Main::Instance();
  const bool isSpecialEvent = root.specialEventsManager->IsPlayerInSpecialEventRunner;
  RunnerReportRecordManager::Instance().ExitRun();
  root.viVivorGuideMgr->CheckMissionFinish(GuideMissionType::GameEnd);
  CountRun(isSpecialEvent);
  receipt_ = {.score = runnerStateData->Score,
              .gold = GetEndlessOutputGold(),
              .raccoons = HarvestOf(*runnerStateData),
              .levelReward = {}};
  if (isSpecialEvent) {
    if (!isCancelled) root.specialEventsManager->FinishRun();
  } else {
    if (root.RZGameMgr->IsLevelRunnerType())
      receipt_.levelReward = CreditLevel(*this);
    else
      CreditEndlessRun();
    if (root.mainMissionManager->IsRunnerMainMissionEnabled()) root.mainMissionManager->SaveRunnerProgress();
  }
  root.runnerTaskDataManager->EndRun();
  GameDataManager::SaveAll();
  return receipt_;
}

void RunnerManager::CreditEndlessRun() {
  AddRewardsOnEndRun(false);
  CreditRaccoons(receipt_.raccoons);
  KeepChests(*runnerStateData);
  Main::Instance().zizMainManager->RequestSubmitRank(int(receipt_.score));
}

void RunnerManager::AddRewardsOnEndRun(bool isVideo) {
  Main& root = Main::Instance();
  if (root.RZGameMgr->IsLevelRunnerType() || root.specialEventsManager->IsPlayerInSpecialEventRunner) return;
  isDoubled_ = isDoubled_ || isVideo;
  int gold = GetEndlessOutputGold();
  BlLog::Warn("AddRewardsOnEndRun Endless Gold：{0}", gold);
  root.rzItemMgr->AddCurrency(ItemType::Gold, gold, isVideo ? Reason::Video : Reason::Endless);
  RZTokenCollectMgr& tokens = *root.RZTokenCollectManager;
  for (auto& [id, count] : tokens.Dic_TokenCollect) {
    int collected = std::exchange(count, 0);  // whatever happens, it isn't credited twice
    const RZTokenCollectMgr::TokenInfo* token = tokens.ReturnTokenInfoWithID(id);
    if (!token || collected <= 0) continue;
    const int amount = token->RewardNum * collected;
    root.rzItemMgr->AddItems(token->RewardItemId, amount, Reason::Endless);
    if (token->RewardItemId == int(ItemType::Gold)) receipt_.tokenGold += amount;
  }
  if (isVideo) GameDataManager::SaveAll();  // else it is a part of the run's end, which saves
}

void RunnerManager::OnVideoDouble(const engine::Value& result) {
  const std::string* text = result.As<std::string>();
  if (!text || *text != kDoubleGold || !isSettled_ || std::exchange(isDoubled_, true)) return;
  AddRewardsOnEndRun(false);
  GameDataManager::SaveAll();
  Main::Instance().eventBus->FireEvent(CommonEvents::AD_AWARD_COMPLETE);
}

}  // namespace game
