#include "runner/core/runner_state.h"

#include "data/config/run_tables.h"
#include "data/save/net_mgr.h"
#include "engine/time.h"
#include "engine/world.h"
#include "foundation/logging/assert.h"
#include "home/hub/home_state.h"
#include "progression/events/special_event_runner_end_ui_state.h"
#include "progression/events/special_event_runner_saveme_ui_state.h"
#include "progression/events/special_event_state.h"
#include "progression/events/special_events_manager.h"
#include "progression/levels/game_level_end_state.h"
#include "progression/levels/game_level_manager.h"
#include "progression/levels/game_level_pause_state.h"
#include "publisher/runner_report_record_manager.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_entry_data.h"
#include "runner/core/runner_manager.h"
#include "runner/core/rz_game_manager.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/effects/game_time_manager.h"
#include "runner/effects/performance_manager.h"
#include "runner/hud/game_over_state.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/hud/save_me_state.h"
#include "runner/track/runner_attribute_mgr.h"
#include "shell/fc_game_state_manager.h"
#include "shell/main.h"
#include "shops/ziz_pause_state.h"

namespace game {

namespace {
// Steps of the new player's guide.
constexpr int kMayPause = 13, kMaySaveHimself = 6;
constexpr float kMeasuredSeconds = 10;  // of the first run, to choose the picture's quality
constexpr int kFirstLevelOffer = 100;   // level runs have their own offers from there on
}  // namespace

void RunnerState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  runnerController = static_cast<RunnerController*>(sceneController.Get());
  runnerUiController = static_cast<RunnerUIController*>(uiController.Get());
  runnerController->Init();
  runnerController->runnerUiController = runnerUiController;
}

void RunnerState::OnUnload() {
  if (!std::exchange(GameOver, true)) EndRun();  // something else took its place
  Main::Instance().cameraFollowPlayer->setCameraState(false);
  runnerController = nullptr;
  runnerUiController = nullptr;
}

// --- entering ---

void RunnerState::OnEnter(BaseGameState* previousState, const Value& data) {
  const RunnerEntryData* entry = data.As<RunnerEntryData>();
  if (!entry) throw InvalidOperationError("A run was entered without its entry data");
  Main& root = Main::Instance();
  root.cameraFollowPlayer->setCameraState(true);
  BaseGameState::OnEnter(previousState, data);
  GameOver = false;
  root.ShowUIType(ShowUIType::runner);
  if (!runnerController->bossFightController->BossPlayIn)
    root.environmentShaderController->SetWorldCurvatureEnabled(true, true);
  runnerController->IsIntroTransition = entry->FromHome || entry->Restart;
  IsSpecialEventOutro = false;
  root.gameLevelManager->IsVectory = false;
  runnerController->OnEnter();
  if (entry->AfterCrash) {
    runnerController->OnSaveMe(runnerController->characterPathKinematics->CurrentCrashMode);
  } else if (entry->AfterGiveUp || entry->AfterGetGadgets) {
    runnerController->Resume(0);
  } else {
    StartRun(*entry);
  }
}

void RunnerState::StartRun(const RunnerEntryData& entry) {
  Main& root = Main::Instance();
  RunnerStateData& run = root.runnerManager->PrepareDataForRun(entry.Restart);
  IsSpecialEvent = root.specialEventsManager->IsPlayerInSpecialEventRunner;
  const bool withIntro = entry.FromHome || entry.Restart;
  runnerController->StartRun(run, engine::Vec3(0), withIntro, entry.Restart, entry.IntroStory);
  runnerController->Resume(entry.Restart ? 1 : 0);
  StartMusic();
  runnerUiController->Init(run);
  runnerUiController->InitHpBarProgress(root.runnerAttributeMgr->MaxGameHp());
  runnerController->OnLandingEnd();
}

void RunnerState::StartMusic() { engine::Unbuilt("the run's music"); }

// --- during the run ---

void RunnerState::OnAction(GameAction action, const Value& data) {
  if (runnerController->IsIntroTransition) return;
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
    case GameAction::Pause:
      return PauseRun();
    case GameAction::GameLevelGameOver:
    case GameAction::bossQteClick:
      return;
    case GameAction::GameLevelFailed:
      Main::Instance().gameLevelManager->IsVectory = false;
      [[fallthrough]];
    case GameAction::GameOver:
      IsSpecialEventOutro = false;
      return TryToEndGame(false);
    case GameAction::SpecialEventGameOver:
      IsSpecialEventOutro = true;
      return;
    case GameAction::GameLevelVectory:
      return engine::Unbuilt("won levels");
    case GameAction::GetMoreGadgets:
      return engine::Unbuilt("the offer of more gadgets");
    case GameAction::Fever:
      return engine::Unbuilt("fever");
    default:
      BaseGameState::OnAction(action, data);
  }
}

void RunnerState::PauseRun() {
  const Main& root = Main::Instance();
  const LoginBody& record = *NetMgr::Instance().m_body;
  if (record.finishGuideStep < kMayPause || (IsSpecialEvent && record.isFirstSpecalEvent == 0) || IsSpecialEventOutro ||
      !runnerUiController->CanReciveBackAction() || root.RZGameMgr->m_RunnerSkill)
    return;
  runnerController->Pause();
  if (root.RZGameMgr->IsLevelRunnerType())
    ChangeState(gameStateManager->gameLevelPauseState.Get());
  else
    ChangeState(gameStateManager->zizPauseState.Get());
}

void RunnerState::OnAppPause() {
  BaseGameState::OnAppPause();
  const LoginBody& record = *NetMgr::Instance().m_body;
  if (record.finishGuideStep > kMayPause && (!IsSpecialEvent || record.isFirstSpecalEvent >= 1))
    OnAction(GameAction::Pause, {});
}

void RunnerState::OnUpdate() {
  BaseGameState::OnUpdate();
  if (!GameOver && Main::Instance().runnerManager->runnerStateData->CrashEnded && !runnerController->Paused)
    OnCrashEnded();
  MeasureQuality();
}

void RunnerState::MeasureQuality() {
  PerformanceManager& performance = *Main::Instance().performanceManager;
  if (!performance.UseUndefinedQuality() || runnerController->Paused) return;
  if (TimeAdjust < kMeasuredSeconds) TimeAdjust += engine::Time::Delta();
  ++FrameCount;
  if (TimeAdjust >= kMeasuredSeconds) performance.SetTestResults(FrameCount, TimeAdjust);
}

bool RunnerState::CanChangeSaveme() const {
  const int runs = Main::Instance().runnerManager->runnerStateData->NumberOfRunsInRunSession;
  return GameReliveDataMgr::Find(runs + (Main::Instance().RZGameMgr->IsLevelRunnerType() ? kFirstLevelOffer : 0));
}

void RunnerState::OnCrashEnded() {
  runnerController->Pause();
  runnerController->CrashInProgress = false;
  if (!CanChangeSaveme()) return void(gameStateManager->FireAction(GameAction::GameOver));
  if (NetMgr::Instance().m_body->doingGuideStep < kMaySaveHimself) return TryToEndGame(false);
  BaseGameState* offer = gameStateManager->saveMeState.Get();
  if (IsSpecialEvent) offer = gameStateManager->specialEventRunnerSavemeUIState.Get();
  if (!ChangeState(offer)) gameStateManager->FireAction(GameAction::GameOver);
}

void RunnerState::OnExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnExit(nextState, data);
  RunnerReportRecordManager::Instance().ExitRun();
  if (runnerController) runnerController->OnExit();
}

// --- the end ---

void RunnerState::TryToEndGame(bool isForce) {
  if (std::exchange(GameOver, true)) return;
  EndRun();
  TryShowInterstitialOrGameOver(isForce);
}

void RunnerState::EndRun() {
  Main& root = Main::Instance();
  LoginBody& record = *NetMgr::Instance().m_body;
  ++record.enterEndlessCount;
  if (IsSpecialEvent) {
    ++record.isFirstSpecalEvent;
  } else {
    ++record.nomalEndlessCount;
    ++record.guideEndlessCount;
  }
  record.isPassBaseRunnerTutorial = 1;
  NetMgr::Instance().SaveToServer(UpdateType::isPassBaseRunnerTutorial, 1);
  NetMgr::Instance().SaveToServer(UpdateType::enterLevelCount, record.enterEndlessCount);
  runnerController->EndRun();
  GameTimeManager::ResetAll();
  root.runnerManager->EndRun();
  const RunnerStateData& run = *root.runnerManager->runnerStateData;
  if (!run.GadgetsBox.empty() || !run.BossBox.empty()) engine::Unbuilt("the boxes of a run");
}

void RunnerState::TryShowInterstitialOrGameOver(bool isForce) {
  FCGameStateManager& states = *gameStateManager;
  const RZGameManager& kind = *Main::Instance().RZGameMgr;
  if (IsSpecialEvent) {
    ChangeState(states.gameOverState.Get());
    if (isForce)
      ChangeState(states.specialEventState.Get());
    else
      ChangeState(states.specialEventRunnerEndUIState.Get());
  } else if (kind.IsEndlessRunnerType()) {
    ChangeState(states.gameOverState.Get());
  } else if (kind.IsLevelRunnerType() && isForce) {
    ChangeState(states.homeState.Get(), Value::Of(HomeStateData{HomeStateScenario::GoDirectlyToGameLevel, false}));
  } else if (kind.IsLevelRunnerType()) {
    ChangeState(states.gameLevelEndState.Get());
  }
}

}  // namespace game
