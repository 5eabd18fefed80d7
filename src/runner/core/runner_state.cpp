/*
 * Carries a run from loading to unloading. OnLoad takes hold of the scene and UI controllers,
 * OnEnter reads the entry data to tell a new run from a return to one that was interrupted,
 * OnAction turns game actions into pauses, offers, wins and endings, and OnUpdate polls for the
 * end of a crash. GameOver ties these together: it starts true, OnEnter clears it, and OnUnload
 * ends the run itself if it is still clear. Loading must come before entering, because OnEnter
 * uses the controllers without testing them.
 */
#include "runner/core/runner_state.h"

#include "audio/game_audio_event_manager.h"
#include "data/loading_time_log.h"
#include "data/save/login_body.h"
#include "engine/objects/time.h"
#include "foundation/events/common_events.h"
#include "foundation/logging/assert.h"
#include "progression/events/special_events_manager.h"
#include "progression/levels/game_level_manager.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/missions/runner_main_mission_ui_controller.h"
#include "progression/rewards/gadgets_manager.h"
#include "publisher/log_records.h"
#include "publisher/reward_video.h"
#include "publisher/runner_report_record_manager.h"
#include "publisher/sdk_center_manager.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_entry_data.h"
#include "runner/core/runner_manager.h"
#include "runner/core/rz_game_manager.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/effects/performance_manager.h"
#include "runner/effects/screen_fades.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/powers/buff_ui_controller.h"
#include "runner/powers/fever_manager.h"
#include "runner/powers/get_more_gadgets_state.h"
#include "runner/powers/runner_attribute_mgr.h"
#include "runner/powers/runner_gadgets_controller.h"
#include "shell/fc_event_bus.h"
#include "shell/layout/ui_manager.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

namespace {
constexpr float kMeasuredSeconds = 10;  // of the first run, to choose the picture's quality
constexpr int kRunsCounted = 5;         // the first endless runs, which the log service tells apart
constexpr int kLevelBegun = 20001;      // the log service's number for the stage that a level has reached
}  // namespace

void RunnerState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  // Both casts are static, so nothing checks them: the state has to be set up with a scene and a
  // UI whose controllers are of these types.
  runnerController = static_cast<RunnerController*>(sceneController.Get());
  runnerUiController = static_cast<RunnerUIController*>(uiController.Get());
  runnerController->Init();
  runnerController->runnerUiController = runnerUiController;
  Main::Instance().eventBus->AddListener(CommonEvents::AD_SHOW_COMPLETE, {this, &RunnerState::OnVideoDouble});
  LoadingTimeLog::Instance().End(LoadingTimeType::EnterRunner);
  ReportLoaded();
}

// A run that is neither endless nor a level sends nothing from here. In a level run currData must
// already be set, as its Id is read without a test.
void RunnerState::ReportLoaded() const {
  SdkCenterManager& sdk = SdkCenterManager::Instance();
  const Main& root = Main::Instance();
  if (root.RZGameMgr->IsEndlessRunnerType()) {
    sdk.ReportAliCloudEvent(AliCloudEvent::loading_endless, AliCloudLogLoadingEndless());
    sdk.ReportAliCloudEvent2(AliCloudEvent2::endless_start, AliCloudLogEndlessPlayerInfo());
  } else if (root.RZGameMgr->IsLevelRunnerType()) {
    sdk.ReportAliCloudEvent(AliCloudEvent::loading_game_level, AliCloudLogLoadingGameLevel());
    sdk.ReportAliCloudEvent2(AliCloudEvent2::gamelevel_start, AliCloudLogGameLevelStartInfo());
    sdk.ReportAliCloudEvent2(AliCloudEvent2::gamelevel_whole,
                             AliCloudLogGameLevelWhole(kLevelBegun, root.gameLevelManager->currData->Id));
    sdk.ReportSdkEvent(LorvekSdkEvent::TaskStart, LorvekSdkTaskState(0, 1, 0));
  }
}

void RunnerState::OnUnload() {
  // The exchange marks the run as over before EndRun is called and yields the old value, so a run
  // that has already ended, or was never entered, isn't ended again. It stands before the
  // controllers are let go, so EndRun still finds them.
  if (!std::exchange(GameOver, true)) EndRun(true);  // something else took its place
  Main::Instance().cameraFollowPlayer->setCameraState(false);
  runnerController = nullptr;
  runnerUiController = nullptr;
}

// --- entering ---

void RunnerState::OnEnter(BaseGameState* previousState, const Value& data) {
  // As gives null when the data is of another kind. The throw comes before anything is changed, so
  // a wrong entry leaves camera, UI and GameOver as they were.
  const RunnerEntryData* entry = data.As<RunnerEntryData>();
  if (!entry) throw InvalidOperationError("A run was entered without its entry data");
  Main& root = Main::Instance();
  CameraFollowPlayer& camera = *root.cameraFollowPlayer;
  CharacterPathKinematics& hero = *runnerController->characterPathKinematics;
  // In a special attack the culling setting is left as it is. The camera state itself is switched
  // on in either case by the end of this method.
  if (!hero.inSpecialAttack) {
    camera.setCameraState(true);
    camera.UseCustomCulling = true;
  }
  BaseGameState::OnEnter(previousState, data);
  GameOver = false;
  root.ShowUIType(ShowUIType::runner);
  root.uiManager->EnableUICamera();
  if (!runnerController->bossFightController->BossPlayIn)
    root.environmentShaderController->SetWorldCurvatureEnabled(true, true);
  // While this is true OnAction drops every action and MayPause refuses. It is written on each
  // entry, so coming back from an offer or a save-me, with neither flag set, leaves the controls
  // open.
  runnerController->IsIntroTransition = entry->FromHome || entry->Restart;
  IsSpecialEventOutro = false;
  root.gameLevelManager->IsVectory = false;
  runnerController->OnEnter();
  // The order of the tests matters, as the flags can be combined. AfterGetGadgets with
  // GadgetObtained hands over the gadget, but with AfterGiveUp set as well it just resumes. An
  // entry with none of AfterCrash, AfterGetGadgets and AfterGiveUp begins a new run, so whoever
  // returns to a run must set one of them.
  if (entry->AfterCrash) {
    runnerController->OnSaveMe(hero.CurrentCrashMode);
    StartMusic();
  } else if (entry->AfterGetGadgets && !entry->AfterGiveUp && entry->GadgetObtained) {
    runnerController->OnGadgetObtained();
  } else if (entry->AfterGiveUp || entry->AfterGetGadgets) {
    runnerController->Resume(0);
  } else {
    StartRun(*entry);
  }
  root.characterManager->SelectedCharacter->characterController->EnableEffects();  // an offer hides them
  if (root.RZGameMgr->IsEndlessRunnerType()) SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::Endless_Runner);
  camera.setCameraState(true);
  camera.HideEffectsChuchang();
}

// Sets up a new run; returns to a running one don't pass through here. PrepareDataForRun has to
// come before the music, the controller and the HUD, since all three are fed from the record that
// it hands back.
void RunnerState::StartRun(const RunnerEntryData& entry) {
  Main& root = Main::Instance();
  CameraFollowPlayer& camera = *root.cameraFollowPlayer;
  const bool withIntro = entry.FromHome || entry.Restart;
  if (withIntro) camera.FadeInFadeOutOfWhiteController->FadeOut(3, 0.1f);
  if (entry.Restart) OnGameoverRestart();
  camera.ApplySettingsForGameState(GameStateMode::Runner);
  RunnerStateData& run = root.runnerManager->PrepareDataForRun(entry.Restart);
  GameAudioEventManager& audio = *root.gameAudioEventManager;
  audio.WorldMusic = run.CurrentWorld->Music.IntroAudio;
  audio.WorldRooftopMusic = nullptr;
  // The audio manager is given the method instead of a value, so the state is worked out from the
  // controller whenever it asks.
  audio.MusicStateOfRun = {this, &RunnerState::MusicStateOfRun};
  CharacterPathKinematics& hero = *runnerController->characterPathKinematics;
  audio.RegisterDelegates(hero.OnFxCrashStarted, hero.OnFxFallStarted);
  runnerController->StartRun(engine::Vec3(0), run,
                             {.withIntro = withIntro, .restart = entry.Restart, .fromIntroStory = entry.IntroStory});
  runnerController->Resume(entry.Restart ? 1 : 0);
  // Follows the controller's StartRun because MusicStateOfRun reads the boss and gadget flags from
  // the controller.
  StartMusic();
  // Written here and not in OnEnter, so it holds through pauses and offers; PauseScreen, MayPause
  // and OnAppPause rely on it.
  IsSpecialEvent = root.specialEventsManager->IsPlayerInSpecialEventRunner;
  CharacterInstance& character = *root.characterManager->SelectedCharacter;
  runnerUiController->Init(run, *runnerController, IsSpecialEvent);
  runnerUiController->InitHpBarProgress(root.runnerAttributeMgr->MaxGameHp());
  // Several runs can start while the state stays loaded. Removing the listener first keeps it from
  // being registered twice and called twice for each change of state.
  gameStateManager->OnStateEnter.Remove(this, &RunnerState::OnAnyStateEnter);
  gameStateManager->OnStateEnter.Add(this, &RunnerState::OnAnyStateEnter);
  runnerController->OnLandingEnd();
  // The run begins inside a gadget stage: the jetbike is prepared for the selected character
  // first, then the stage is entered and the hero is put into play at once.
  if (run.GadgetStage) {
    runnerController->runnerGadgetsController->PrepareJetbike(character);
    runnerController->runnerGadgetsController->OnWhiteScreenToGadgetStage();
    runnerController->characterPathKinematics->EnterGameOnInroEnd();
  }
  if (!IsSpecialEvent && root.mainMissionManager->IsRunnerMainMissionEnabled())
    if (auto* mission = runnerUiController->Node().GetBelow<RunnerMainMissionUIController>()) mission->PlayMissionIn();
  ReportEntered();
}

void RunnerState::OnGameoverRestart() {
  Main& root = Main::Instance();
  root.cameraFollowPlayer->SetAnimatedCameraMode(3, 4);
  root.characterManager->SelectedCharacter->mainCharacterAnimationController->SetAnimationAction(
      CharacterAction::GameoverToRunner);
}

void RunnerState::ReportEntered() const {
  RunnerReportRecordManager::Instance().EnterRun();
  // EnterRun above is recorded for every kind of run, the clicks below just for endless ones.
  if (!Main::Instance().RZGameMgr->IsEndlessRunnerType()) return;
  SdkCenterManager& sdk = SdkCenterManager::Instance();
  sdk.ReportClick(AliCloudClickEvent::endless_speed_12);
  // The first endless run gives endless_start_1 + 0, the third endless_start_1 + 2, and the sixth
  // sends no click. This needs the five start events to have consecutive values in the enum.
  const int runs = Record().enterEndlessCount;
  if (runs >= 1 && runs <= kRunsCounted)
    sdk.ReportClick(AliCloudClickEvent(int(AliCloudClickEvent::endless_start_1) + runs - 1));
}

// A boss is tested first, so its music wins even if the gadget flag is set too.
MusicState RunnerState::MusicStateOfRun() const {
  if (runnerController->bossFightController->BossPlayIn) return MusicState::BossMusic;
  return runnerController->InGadgetStage ? MusicState::Gadget : MusicState::Run;
}

void RunnerState::StartMusic() { Main::Instance().gameAudioEventManager->SetMusicState(MusicStateOfRun()); }

// Hides the run's scene while the shop is the current state and shows it again on entering
// another. OnUnload doesn't take this listener off, so the call can come when runnerController is
// already null.
void RunnerState::OnAnyStateEnter(BaseGameState*, const Value&) {
  if (runnerController)
    runnerController->EnableVisibleScene(gameStateManager->CurrentState !=
                                         &gameStateManager->StateOf(GameStates::Shop));
}

void RunnerState::OnExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnExit(nextState, data);
  RunnerReportRecordManager::Instance().DeathRun();  // ExitRun would end the time of an offer that has just opened
  if (runnerController) runnerController->OnExit();
  // The HUD is closed when the next state covers the screen or offers a save-me. Before other
  // states, such as a popup that isn't fullscreen, it stays up, and likewise when there is no next
  // state.
  if (runnerUiController && nextState &&
      (nextState->Data.IsFullscreen || nextState->GameState == GameStates::SaveMe ||
       nextState->GameState == GameStates::MainMissionSaveMeState))
    runnerUiController->OnExit();
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None);
}

// --- during the run ---

void RunnerState::OnAction(GameAction action, const Value& data) {
  // Drops everything during the intro, endings included, and doesn't pass it to the base class
  // either.
  if (runnerController->IsIntroTransition) return;
  Main& root = Main::Instance();
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
      // While a reward video holds the time, a back or close press goes to the video and the run
      // isn't paused. Otherwise both keys act as a pause.
      if (RewardVideo::StopsTime()) return RewardVideo::TouchedBeside();
      [[fallthrough]];
    case GameAction::Pause:
      return PauseRun();
    // Listed so that they end here; through the default they would reach the base class.
    case GameAction::GameLevelGameOver:
    case GameAction::bossQteClick:
      return;
    case GameAction::GameLevelVectory:
      return OnLevelWon();
    case GameAction::GameLevelFailed:
      root.gameLevelManager->IsVectory = false;
      [[fallthrough]];
    case GameAction::GameOver:
      IsSpecialEventOutro = false;
      return TryToEndGame(false);
    case GameAction::SpecialEventGameOver:
      // Set before the run is settled, so that from here on neither a pause nor a fever can cut
      // into the outro. An ordinary end clears the flag instead.
      IsSpecialEventOutro = true;
      root.runnerManager->SettleRun(false);
      return;
    case GameAction::GetMoreGadgets:
      return TryOfferGadget(data);
    case GameAction::Fever:
      // Since the button was drawn he may have crashed or won, and the fever's clip would take the place of that one's;
      // or mounted the jetbike, and he would stand still for ever.
      if (!root.feverManager->CanUseFever() || runnerController->CrashInProgress || IsSpecialEventOutro ||
          runnerController->runnerGadgetsController->Enabled)
        return;
      root.feverManager->Start();
      return runnerController->TriggerFever();
    default:
      BaseGameState::OnAction(action, data);
  }
}

bool RunnerState::IsMissionOpen() const {
  const MainMissionManager& missions = *Main::Instance().mainMissionManager;
  return missions.IsRunnerMainMissionEnabled() && !missions.curRunnerIsFinish && !missions.IsFirstMissionComplete();
}

// The runner type decides before the special event does: IsSpecialEvent counts just when the type
// is neither level nor endless. With type None and no event there is no screen, and PauseRun then
// leaves the run going.
std::optional<GameStates> RunnerState::PauseScreen() const {
  switch (Main::Instance().RZGameMgr->CurrentRunnerType) {
    case RunnerType::Level:
      return GameStates::GameLevelPause;
    case RunnerType::Endless:
      if (IsMissionOpen()) return GameStates::MainMissionPauseState;
      return GameStates::ZIZPause;
    case RunnerType::None:
      break;
  }
  if (IsSpecialEvent) return GameStates::SpecialEventPasueUIState;
  return std::nullopt;
}

// Asked each frame to show or hide the pause button, and again by PauseRun, so the button and the
// action agree. In a special event, pausing is barred as long as isFirstSpecalEvent is 0.
bool RunnerState::MayPause() const {
  const LoginBody& record = Record();
  return record.finishGuideStep >= GuideStep::FirstRepair && (!IsSpecialEvent || record.isFirstSpecalEvent != 0) &&
         !IsSpecialEventOutro && !runnerController->IsIntroTransition && runnerUiController->CanReciveBackAction() &&
         !runnerController->IsShouGuide();
}

void RunnerState::PauseRun() {
  // m_RunnerSkill blocks the pause here but isn't part of MayPause, so the button can show while a
  // press does nothing.
  if (!MayPause() || Main::Instance().RZGameMgr->m_RunnerSkill) return;
  const auto screen = PauseScreen();
  if (!screen) return;  // nothing would let it go on
  runnerController->Pause();
  Main::Instance().cameraFollowPlayer->FadeInFadeOutOfWhiteController->FadeOutInstant();
  ChangeState(*screen);
  if (auto* panel = BuffUIController::Instance()) panel->Pause();
}

// Goes through OnAction, so the intro and MayPause can still refuse. The guide step must be past
// FirstRepair here, while the button already works at that step.
void RunnerState::OnAppPause() {
  BaseGameState::OnAppPause();
  const LoginBody& record = Record();
  if (record.finishGuideStep > GuideStep::FirstRepair && (!IsSpecialEvent || record.isFirstSpecalEvent >= 1))
    OnAction(GameAction::Pause, {});
}

void RunnerState::PauseBossQteProcess() {
  if (runnerUiController) runnerUiController->PauseQTE();
}

void RunnerState::ResumeBossQteProcess() {
  if (runnerUiController) runnerUiController->ResumeQTE();
}

void RunnerState::TryOfferGadget(const Value& data) {
  RunnerManager& runs = *Main::Instance().runnerManager;
  const GetMoreGadgetsConfig& config = runs.getMoreGadgetsConfig;
  const GadgetType* gadget = data.As<GadgetType>();
  const int most = config.MaxShowAmountPerSession;
  // A negative limit means no limit and 0 means no offers. With a limit of 2, the offers made at
  // counts 0 and 1 pass and the third is refused. All tests come before Pause, so a refused offer
  // never stops the run.
  if (!gadget || !config.CanShowPopup || (most >= 0 && runs.NumberOfGetMoreGadgetPopupsSeen >= most)) return;
  runnerController->Pause();
  ++runs.NumberOfGetMoreGadgetPopupsSeen;
  ChangeState(GameStates::GetMoreGadgets, Value::Of(PrepareGetMoreGadgetsData(*gadget)));
}

GetMoreGadgetsData RunnerState::PrepareGetMoreGadgetsData(GadgetType gadget) const {
  const GetMoreGadgetsConfig& config = Main::Instance().runnerManager->getMoreGadgetsConfig;
  return {gadget, config.CanShowTokens, config.CanShowVideo,
          Main::Instance().gadgetsManager->GetGadgetPrices(gadget).Price};
}

void RunnerState::OnUpdate() {
  BaseGameState::OnUpdate();
  // GameOver is tested first for a reason: OnUnload sets it before it clears runnerController, so
  // the controller is not touched here once it is gone.
  if (!GameOver && Main::Instance().runnerManager->runnerStateData->CrashEnded && !runnerController->Paused)
    OnCrashEnded();
  Main::Instance().cameraFollowPlayer->FadeInFadeOutOfWhiteController->OnUpdate();
  // Without a controller there is no button to show and nothing to measure, but the white fade
  // above still has to move on.
  if (!runnerController) return;
  runnerUiController->ShowPauseButton(MayPause());
  MeasureQuality();
}

// Sums up time and frames until ten seconds are reached, leaving out paused frames, then hands
// both over. At a steady 0.02 seconds a frame that is about 500 frames in 10 seconds, or 50 a
// second. Neither sum is reset here, so a pause merely interrupts the measurement.
void RunnerState::MeasureQuality() {
  PerformanceManager& performance = *Main::Instance().performanceManager;
  if (!performance.UseUndefinedQuality() || runnerController->Paused) return;
  if (TimeAdjust < kMeasuredSeconds) TimeAdjust += engine::Time::Delta();
  ++FrameCount;
  if (TimeAdjust >= kMeasuredSeconds) performance.SetTestResults(FrameCount, TimeAdjust);
}

}  // namespace game
