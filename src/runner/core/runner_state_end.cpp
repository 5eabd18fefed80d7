// How a run ends: a won level, a crash with or without an offer to go on, and the screens that follow.
#include "audio/game_audio_event_manager.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "data/save/login_body.h"
#include "engine/drawing/texture.h"
#include "foundation/events/common_events.h"
#include "home/hub/home_state_data.h"
#include "popups/alert_common_reward_state.h"
#include "popups/ziz_shop_lottery_state.h"
#include "progression/events/special_events_manager.h"
#include "progression/levels/game_level_manager.h"
#include "progression/rewards/treasure_state.h"
#include "publisher/log_records.h"
#include "publisher/runner_report_record_manager.h"
#include "publisher/sdk_center_manager.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state.h"
#include "runner/core/rz_game_manager.h"
#include "runner/effects/game_time_manager.h"
#include "runner/hud/game_over_controller.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/hud/save_me_state.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

namespace {
constexpr const char* kDoubleLevel = "101";  // the reward video of a won level
}  // namespace

// --- won levels ---

void RunnerState::OnLevelWon() {
  Main& root = Main::Instance();
  // IsWon reads this flag, so a crash after the win brings no offer to go on.
  IsSpecialEventOutro = true;
  root.gameLevelManager->IsVectory = true;
  // The reward of the settled run stays in videoReward until OnVideoDouble hands it out.
  videoReward = root.runnerManager->SettleRun(false).levelReward;
  SdkCenterManager::Instance().ReportAliCloudEvent(AliCloudEvent::gamelevel_before_pass, AliCloudLogGameLevelPass());
  runnerUiController->RunGameOver();
}

// The result must hold the string "101". Any other text, a value of another type or an empty
// videoReward leaves the items as they are.
void RunnerState::OnVideoDouble(const Value& result) {
  const std::string* text = result.As<std::string>();
  if (videoReward.empty() || !text || *text != kDoubleLevel) return;
  // Emptying the field before the items are added means that a second result for the same win
  // returns early and adds nothing.
  const ItemPairs reward = std::exchange(videoReward, {});
  Main::Instance().rzItemMgr->AddItems(reward, GameItemChangedReason::GameLevel);
  // The items are added and saved before the event fires, so its listeners run after the reward is
  // in place.
  GameDataManager::SaveAll();
  Main::Instance().eventBus->FireEvent(CommonEvents::AD_AWARD_COMPLETE);
}

// --- crashes ---

bool RunnerState::CanChangeSaveme() const { return SaveMeState::FindOffer(); }

// Counts and reports the crash, then either opens a screen with the offer to go on or ends the
// run. The run stays paused while that is decided.
void RunnerState::OnCrashEnded() {
  runnerController->Pause();
  runnerController->CrashInProgress = false;
  RunnerReportRecordManager& report = RunnerReportRecordManager::Instance();
  // Counted before CheckAliCloudEvent, which reads the number: the first crash must already stand
  // at 1.
  ++report.DeathCnt;
  report.DeathRun();
  CheckAliCloudEvent();
  // None is the kind that ChooseRun sets for a special event; in such a run the boss fight's time
  // is left alone.
  if (Main::Instance().RZGameMgr->CurrentRunnerType != RunnerType::None)
    runnerController->bossFightController->OnStopBossFightLeftCDTime();
  // Not by an action: another one in the same frame, the player's own, would refuse it, and the run would stand still.
  const bool mayGoOn = !IsWon() && CanChangeSaveme() && Record().doingGuideStep >= GuideStep::WayToMissions;
  // ChangeState is tried only when an offer may be made. If it refuses, the run ends as it does
  // without an offer, so one of the two ways out is taken.
  if (!mayGoOn || !ChangeState(SaveMeScreen())) TryToEndGame(false);
}

// What he needed may also come as he falls: then there is nothing to go on for.
bool RunnerState::IsWon() const {
  // Two ways to have won: the flag that OnLevelWon sets, or all stars collected in a special
  // event, even if OnLevelWon has not run yet.
  return IsSpecialEventOutro || (IsSpecialEvent && Main::Instance().specialEventsManager->HasAllStars());
}

// The special event is asked about first, so it keeps its own screen even while a mission is open.
// SaveMe is for what remains.
GameStates RunnerState::SaveMeScreen() const {
  if (IsSpecialEvent) return GameStates::SpecialEventRunnerSavemeUIState;
  if (IsMissionOpen()) return GameStates::MainMissionSaveMeState;
  return GameStates::SaveMe;
}

// A special event sends its own record and returns. Of the other kinds only an endless run reports
// here; a level run sends nothing.
void RunnerState::CheckAliCloudEvent() const {
  SdkCenterManager& sdk = SdkCenterManager::Instance();
  if (IsSpecialEvent) {
    const auto& goal = Main::Instance().specialEventsManager->CurrencyGoalState;
    // Without a current goal the task is reported as 0.
    return sdk.ReportAliCloudEvent2(AliCloudEvent2::Special_Death, AliCloudSpecialDeathLog(goal ? goal->TaskId : 0));
  }
  if (!Main::Instance().RZGameMgr->IsEndlessRunnerType()) return;
  const AliCloudLogEndlessRunningInfo run;
  sdk.ReportAliCloudEvent2(AliCloudEvent2::endless_death, run);
  const int deaths = RunnerReportRecordManager::Instance().DeathCnt;
  if (deaths == 1) sdk.ReportClick(AliCloudClickEvent::endless_die_frist);
  // The events for the first three crashes must follow each other in the enum: deaths == 2 gives
  // endless_death1 + 1. From the fourth crash on only endless_death is sent.
  if (deaths >= 1 && deaths <= 3)
    sdk.ReportAliCloudEvent(AliCloudEvent(int(AliCloudEvent::endless_death1) + deaths - 1), run);
}

// --- the end ---

void RunnerState::TryToEndGame(bool isForce) {
  // The flag is set and tested in one step, so a second call, forced or not, neither settles the
  // run nor opens screens again.
  if (std::exchange(GameOver, true)) return;
  EndRun(isForce);
  // When chests are opened, the screens wait: OnGameOverLotteyQueueComplete goes on with them once
  // the queue is through.
  if (!CheckShowGameOverLottey(isForce)) TryShowInterstitialOrGameOver(isForce);
}

void RunnerState::EndRun(bool isForce) {
  Main& root = Main::Instance();
  root.runnerManager->SettleRun(isForce);
  root.gameAudioEventManager->SetMusicState(MusicState::StopAll);
  // Removed before the closing screens are entered, so that their state changes no longer reach
  // OnAnyStateEnter.
  gameStateManager->OnStateEnter.Remove(this, &RunnerState::OnAnyStateEnter);
  // The kind of run is still set here. RZGameManager::EndRun, which clears it, may be called only
  // after this.
  if (root.RZGameMgr->IsEndlessRunnerType())
    SdkCenterManager::Instance().ReportAliCloudEvent2(AliCloudEvent2::endless_end, AliCloudLogEndlessEndInfo());

  // Fetched before the teardown and used until its last line, so the character must outlive the
  // clean-up calls in between.
  FCCharacterController& figure = *root.characterManager->SelectedCharacter->characterController;
  runnerController->EndRun();
  GameTimeManager::ResetAll();
  runnerUiController->OnEndRun();
  figure.DisableEffects();
  root.runnerManager->EndRun();
  runnerController->OnCleanUp();
  figure.HideFeverScenceFxs();
}

// The chests that the run has brought are opened before anything else, with those that the player had left unopened.
// False when there are none.
bool RunnerState::CheckShowGameOverLottey(bool isForce) {
  if (!Main::Instance().RZGameMgr->IsEndlessRunnerType() ||
      !gameStateManager->StateOf<ZIZShopLotteryState>().HasChests())
    return false;
  // Set before the chests are opened, so that the reward popup already has its kind when it
  // appears.
  gameStateManager->StateOf<AlertCommonRewardState>().RewardType = RewardVideoType::EndlessBox;
  // isForce is handed along and comes back as the value that the callback reads.
  gameStateManager->StateOf<TreasureState>().TryOpenGameLotteys({}, {this, &RunnerState::OnGameOverLotteyQueueComplete},
                                                                isForce);
  return true;
}

void RunnerState::OnGameOverLotteyQueueComplete(const Value& isForce) {
  if (const bool* forced = isForce.As<bool>()) TryShowInterstitialOrGameOver(*forced);
}

void RunnerState::TryShowInterstitialOrGameOver(bool isForce) {
  // This may run straight after EndRun or later from the chest queue, so the controller is tested
  // before use.
  if (runnerController) runnerController->HideCharacterRunEffect();
  const RZGameManager& kind = *Main::Instance().RZGameMgr;
  // True for a forced end of a special event or a level. An endless run gets the hub music even
  // when it is forced to end.
  const bool leadsToMenu = isForce && (IsSpecialEvent || kind.IsLevelRunnerType());  // which has its own piece
  if (!leadsToMenu) Main::Instance().gameAudioEventManager->SetMusicState(MusicState::Hub);
  RunnerStateData* run = Main::Instance().runnerManager->runnerStateData.get();
  if (IsSpecialEvent) {
    // GameOver is entered first in both cases; the event's menu or its result screen follows at
    // once.
    ChangeState(GameStates::GameOver, run);
    if (isForce)
      ChangeState(GameStates::SpecialEventState);
    else
      ChangeState(GameStates::SpecialEventRunnerEndUIState);
  } else if (kind.IsEndlessRunnerType()) {
    ChangeState(GameStates::GameOver, run);
  } else if (kind.IsLevelRunnerType() && isForce) {
    // This sets the kind to None, and `kind` refers to the same manager, so no test of the kind
    // may follow it in this branch.
    Main::Instance().RZGameMgr->EndRun();
    ChangeState(GameStates::Home, Value::Of(HomeStateData{HomeStateScenario::GoDirectlyToGameLevel, false}));
  } else if (kind.IsLevelRunnerType()) {
    // The end screen takes the run's data by reference, so runnerStateData must still exist here.
    ShowLevelEnd(*run);
  }
}

// The display ends with the run, but its picture of a defeat lies behind the result.
void RunnerState::ShowLevelEnd(RunnerStateData& run) {
  std::unique_ptr<engine::Texture> picture;
  // The texture is moved out before the state changes, because the display that owned it goes with
  // the run. If it isn't shown below, it is freed on return.
  if (runnerUiController) picture = std::move(runnerUiController->DegeatTexture);
  ChangeState(GameStates::GameLevelEnd, &run);
  const auto& scene = gameStateManager->StateOf(GameStates::GameLevelEnd).sceneController;
  // The cast relies on GameLevelEnd having a GameOverController as its scene. After a win the
  // picture is dropped.
  if (picture && scene && !Main::Instance().gameLevelManager->IsVectory)
    static_cast<GameOverController&>(*scene).ShowPicture(std::move(picture));
}

}  // namespace game
