#include "shell/main.h"

#include <climits>
#include <cmath>

#include "app/wiring.h"
#include "audio/audio_event_manager.h"
#include "audio/audio_plugin.h"
#include "audio/game_audio_event_manager.h"
#include "characters/grades/vi_vivor_mgr.h"
#include "characters/items/player_attribute_manager.h"
#include "characters/model_to_ui_mgr.h"
#include "data/assets/asset_bundle_manager.h"
#include "data/assets/world_loader.h"
#include "data/assets/worlds_manager.h"
#include "data/backend/config_dispatcher.h"
#include "data/backend/item_config_cache.h"
#include "data/backend/item_config_manager.h"
#include "data/config/data_mgr.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/ab_test_manager.h"
#include "data/save/app_const.h"
#include "data/save/game_data_manager.h"
#include "data/save/net_mgr.h"
#include "data/save/rz_time_date_mgr.h"
#include "engine/interface/button.h"
#include "engine/objects/world.h"
#include "engine/platform/log.h"
#include "foundation/common/app_plugin.h"
#include "foundation/events/common_events.h"
#include "foundation/logging/bl_log.h"
#include "foundation/logging/engine_log_handler.h"
#include "foundation/prefs/user_prefs.h"
#include "foundation/text/language_codes.h"
#include "foundation/text/localization_manager.h"
#include "foundation/threading/executor.h"
#include "foundation/threading/timer_manager.h"
#include "home/builder/builder_manager.h"
#include "home/hub/build_story_manager.h"
#include "popups/ziz_shop_lottery_state.h"
#include "progression/events/special_events_manager.h"
#include "progression/guide/guide_ui_controller.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "progression/guide/vi_vivor_openfun_mgr.h"
#include "progression/levels/game_level_manager.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/missions/runner_task_data_manager.h"
#include "progression/missions/rz_token_collect_mgr.h"
#include "progression/rewards/boxes_manager.h"
#include "progression/rewards/gadgets_manager.h"
#include "progression/rewards/rewards_manager.h"
#include "publisher/log_records.h"
#include "publisher/sdk/device_sheet.h"
#include "publisher/sdk_center_manager.h"
#include "runner/boss/boss_character_manager.h"
#include "runner/character/character_manager.h"
#include "runner/character/character_ui_camera_mgr.h"
#include "runner/character/rt_character_mgr.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_manager.h"
#include "runner/core/rz_game_manager.h"
#include "runner/core/rz_runner_configuration_mgr.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/effects/game_time_manager.h"
#include "runner/effects/performance_manager.h"
#include "runner/powers/fever_manager.h"
#include "runner/powers/runner_attribute_mgr.h"
#include "runner/powers/runner_skill_manager.h"
#include "sequencing/plover_log.h"
#include "shell/default_grid_configuration.h"
#include "shell/fc_event_bus.h"
#include "shell/fc_eventing_app_session.h"
#include "shell/layout/ui_manager.h"
#include "shell/overlays/coin_change_ani_controller.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_controller_manager.h"
#include "shell/test_controller.h"
#include "shell/touch/main_touch_controller.h"
#include "shops/arena/ziz_main_manager.h"
#include "shops/arena/ziz_shop_manager.h"
#include "shops/offers/new_player_gift_ui_mgr.h"
#include "shops/offers/weapon_trail_ui_mgr.h"
#include "system/account/rz_player_info_mgr.h"
#include "system/debug/debug_pages.h"
#include "system/debug/debug_settings_controller.h"
#include "system/start/rz_loading_state.h"

namespace game {

CLASS(Main);

namespace {
engine::PerRoot<engine::Ref<Main>> rootObject;
constexpr int kSoundEvents = 16;  // how many sounds play at once
}  // namespace

Main& Main::Instance() { return **rootObject; }
void Main::SetInstance(Main* main) { *rootObject = main; }
engine::SceneObject& Main::MainUI() { return *Instance().SceneControllerManager->TransformRootUIMain; }
engine::SceneObject& Main::MainOverlayUI() { return *Instance().SceneControllerManager->TransformRootUIOverlay; }

Main::Main() = default;
Main::~Main() {
  while (!managers_.empty()) managers_.pop_back();  // the last one first, as they were built on one another
}

void Main::Describe(engine::Fields& f) {
  MainHelper::Describe(f);
  f("StateData", StateData)("DefaultGridConfiguration", defaultGridConfiguration)("Open_FeverSystem", Open_FeverSystem);
  f("levelOpen", levelOpen)("nCurPage", nCurPage).Optional("debugButton", debugButton);
}

// --- start-up: at the creation of the root ---

void Main::StartUp() {
  const AppConst& build = AppConst::Get();
  L10nIniter::InitAppLanguage();
  engine::SetConsoleLog(build.IsOpenLog);
  if (build.IsSdk) SdkCenterManager::Instance().InitSdk();
  DeviceSheet::ShowForDeskDevice();
  MainHelper::StartUp();
  SetInstance(this);
  BlLog::SetMainThread();
  EngineLogHandler::RegisterMe();
  sequencing::PloverLog::SetLevel(sequencing::ELogLevel::NONE);
  DebugPages::Instance();
  std::erase(LanguageCodes::All(), LanguageCodes::Hindi);
  testController_ = FCTestControllerFactory::GetInstance();
  testController_->Prepare(true);
  StateManager::SetActionAndUpdateBlocked(true);  // until the third frame
  Node().survivesLoads = true;
  AppPlugin::AfterStartUpSceneLoad();
  AppPlugin::SetSplashScreenProgress(0);
  AppPlugin::AfterMainSceneLoad();
  FindComponents();
  InstantiateObjects();
  ApplyProperties();
  InitStartupObjects();
  AppPlugin::SetSplashScreenProgress(performanceManager->MustPerformQualityCheck() ? 0.15f : 0.25f);
  IntroFrameDelay = 3;  // two frames show the splash before the heavy work
  gameStateManager->OnFirstStateChange.Add(
      engine::Delegate<void(BaseGameState*)>(this, [this](BaseGameState*) { OnFirstStateChange(); }));
  if (debugButton) debugButton->OnClick.Add(this, &Main::ShowDebug);
}

template <class T>
void Main::Find(engine::Ref<T>& member) {
  T* authored = Node().GetBelow<T>();
  member = authored ? authored : &Node().Add<T>();
}

void Main::FindComponents() {
  Find(dataMgr);
  Find(uiManager);
  Find(SceneControllerManager);
  Find(performanceManager);
  Find(mainMissionManager);
  Find(specialEventsManager);
  Find(rewardsManager);
  Find(environmentShaderController);
  Find(gameAudioEventManager);
  Find(builderManager);
  Find(worldsManager);
  Find(cameraFollowPlayer);
  Find(guideUIController);
  Find(characterManager);
  Find(rtCharacterMgr);
  Find(modelToUIMgr);
  Find(characterUICameraMgr);
  Find(bossCharacterManager);
}

template <class T, class... A>
void Main::Create(engine::Ref<T>& member, A&&... arguments) {
  auto made = std::make_unique<T>(std::forward<A>(arguments)...);
  member = made.get();
  managers_.push_back(std::move(made));
}

void Main::InstantiateObjects() {
  Create(eventBus);
  Create(appTiming);
  Create(AppSession);
  Create(gameStateManager);
  Create(runnerManager);
  Create(boxesManager);
  Create(buildStoryManager);
  Create(gadgetsManager);
  Create(configDispatcher);
  Create(itemConfigCache);
  Create(itemConfigManager);
  Create(assetBundleManager);
  Create(worldLoader);
  Create(RZGameMgr);
  Create(gameLevelManager);
  Create(runnerAttributeMgr);
  Create(playerAttributeManager);
  Create(rzItemMgr);
  abTestManager = ABTestManager::Instance();
  Create(rzRunnerConfigurationMgr, *eventBus);
  Create(zizShopManager);
  Create(zizMainManager);
  Create(viVivorMgr);
  Create(rzTimeDateMgr);
  Create(rzPlayerInfoMgr);
  Create(viVivorGuideMgr);
  Create(viVivorOpenfunMgr);
  Create(weaponTrailUIMgr);
  Create(newPlayerGiftUIMgr);
  Create(coinChangeAniController);
  Create(runnerSkillManager);
  Create(feverManager);
  Create(RZTokenCollectManager);
  Create(runnerTaskDataManager);
}

// Managers reach one another through the root. Only what lies below the game gets its references here.
void Main::ApplyProperties() {
  EngineLogHandler::SetMainExecutor(mainExecutor.Get());
  UserPrefs::SetMainExecutor(mainExecutor.Get());
  AppSession->eventBus = eventBus;
  AppSession->appTiming = appTiming;
  gameStateManager->OnNullStateEnter = {static_cast<MainHelper*>(this), &MainHelper::QuitApp};
  ConnectLayers(*this);
}

void Main::InitStartupObjects() {
  SceneControllerManager->Init();
  appTiming->Init();
  GameTimeManager::Init();
  AudioEventManager::Init(kSoundEvents);
}

// --- the third frame ---

void Main::InitObjects() {
  gameAudioEventManager->Init();
  defaultGridConfiguration->Init();
  gameStateManager->Init();
  performanceManager->Init();
  characterManager->Init();
  runnerManager->Init();
  builderManager->Init();
  environmentShaderController->Init();
  worldsManager->Init();
  cameraFollowPlayer->Init();
  cameraFollowPlayer->setCameraState(false);
  uiManager->Init();
  feverManager->Init();
  RZTokenCollectManager->InitTokenData();
  rtCharacterMgr->Init();
  rtCharacterMgr->SetCameraState(false);
}

// Two frames for the splash, then everything at once. False while the game has to wait.
bool Main::PassIntro() {
  const bool isCheckDue = performanceManager->MustPerformQualityCheck();
  if (--IntroFrameDelay > 0) {
    AppPlugin::SetSplashScreenProgress(isCheckDue ? 0.25f : 0.4f);
    return false;
  }
  SendActivityMessage("loadStart");
  InitObjects();
  AppPlugin::SetSplashScreenProgress(isCheckDue ? 0.6f : 0.9f);
  if (testController_->IsTestMode()) testController_->StartTest();
  if (AppConst::Get().IsSdk)
    Login();
  else
    StartEnterGameProcess();
  StateManager::SetActionAndUpdateBlocked(false);
  AppPlugin::AfterFirstRoomSceneLoad();
  return true;
}

// --- login ---

void Main::Login() {
  SdkCenterManager& sdk = SdkCenterManager::Instance();
  sdk.OnLoginSuccessCallBack.Add(this, &Main::StartEnterGameProcess);
  sdk.OnLoginErrorCallBack.Add(this, &Main::ErrorEnter);
  startTime = engine::DateTime::UtcNow();
  sdk.Login();
  ReportLoginProgress(1, "登录", 0);
}

void Main::ReportLoginProgress(int id, const char* name, int seconds) {
  SdkCenterManager::Instance().ReportSdkEvent177(LorvekSdkEvent::BeforeLogin, LorvekSdkLoginState(id, name, seconds));
}

// The game is played without the publisher, too.
void Main::ErrorEnter(int, const std::string&) { StartEnterGameProcess(); }

void Main::StartEnterGameProcess() {
  NetMgr& net = NetMgr::Instance();
  net.InitNet(Node());
  if (net.Login()) {
    InitSystemMgr();
    gameStateManager->StateOf<RZLoadingState>().SetProgress(100, 100, false);
  } else {
    net.OnLoginComplete.Add(this, &Main::InitSystemMgr);
  }
  if (!AppConst::Get().IsSdk) return;
  ReportLoginProgress(2, "登录完成", int(std::ceil((engine::DateTime::UtcNow() - startTime).TotalSeconds())));
}

void Main::InitSystemMgr() {
  if (std::exchange(mInitSystemMgr, true)) return;
  LoginBody& record = Record();
  record.doingGuideStep = record.finishGuideStep;
  record.isFirstOpenBox =
      record.finishGuideStep == GuideStep::FirstRun || record.finishGuideStep == GuideStep::FirstRaccoon;
  record.IsShowNewPlayerGiftThisTime = false;
  NetMgr::Instance().SaveToServer(UpdateType::enterGameCount, std::min(record.enterGameCount, INT_MAX - 1) + 1);

  rzTimeDateMgr->Init();
  boxesManager->Init();
  if (record.isFirstOpenBox) boxesManager->ResetDefaultConfig();
  viVivorMgr->Init();
  rzItemMgr->Init();
  rzRunnerConfigurationMgr->InitRunConfiguration();
  rzPlayerInfoMgr->Init();
  gameLevelManager->Init();
  runnerAttributeMgr->Init();
  playerAttributeManager->Init();
  zizMainManager->Init();
  viVivorGuideMgr->Init();
  viVivorOpenfunMgr->Init();
  IsInitSysteamMgr = true;
  newPlayerGiftUIMgr->Init();
  runnerSkillManager->Init();
  gameStateManager->StateOf<ZIZShopLotteryState>().LoadUnopened();  // first: what follows may add to them
  specialEventsManager->Init();
  mainMissionManager->Init();
  weaponTrailUIMgr->Init();
  rzItemMgr->CheckInitRole();
  viVivorMgr->CheckInitRole();
  rzTimeDateMgr->CheckSessionDuration();
}

void Main::OnFirstStateChange() {
  AppPlugin::SetSplashScreenProgress(1);
  AppPlugin::HideSplashScreen();
}

// --- every frame ---

void Main::FrameTick() {
  MainHelper::FrameTick();
  if (IntroFrameDelay > 0 && !PassIntro()) return;
  TimerManager::Instance().Tick();
  uiManager->OnUpdate();
  AudioEventManager::OnUpdate();
  gameStateManager->Tick();
  SceneControllerManager->OnUpdate();
  specialEventsManager->OnUpdate();
}

void Main::LateTick() {
  if (IntroFrameDelay > 0) return;
  StateManager::AfterUpdate();
  gameStateManager->OnLateUpdate();
  SceneControllerManager->OnLateUpdate();
  characterManager->OnLateUpdate();
  boxesManager->OnLateUpdate();
}

// --- app events ---

bool Main::OnBackPress() { return DeviceSheet::OnBackPress() || gameStateManager->OnBackPress(); }

void Main::PauseApp(bool quitting) {
  if (IntroFrameDelay > 0) return;
  gameStateManager->OnAppPause();
  eventBus->FireEvent(CommonEvents::APP_PAUSE, quitting);
  GameDataManager::SaveAll();  // the app may be killed now
}

void Main::ResumeApp() {
  if (IntroFrameDelay > 0) return;
  gameStateManager->OnAppResume();
  AudioPlugin::ForceToSpeaker();
  eventBus->FireEvent(CommonEvents::APP_RESUME);
}

void Main::OnEnable() { engine::World::Instance().OnSceneLoaded.Add(this, &Main::OnSceneLoaded); }
void Main::OnDisable() { engine::World::Instance().OnSceneLoaded.Remove(this, &Main::OnSceneLoaded); }

void Main::OnSceneLoaded(std::string) {
  uiManager->mainTouchController->OnSceneLoaded();
  if (IntroFrameDelay == 0 && *StateManager::StateChangedInternal) gameStateManager->OnLevelWasLoaded(0);
}

void Main::SendActivityMessage(std::string_view text) {
  if (!AppConst::Get().IsSdk) return;
  engine::Device& device = engine::Device::Current();
  if (!hostActivity_) hostActivity_ = device.Find("RufoActivity", "m_instance");
  device.Call(hostActivity_, "ShowMessage", {std::string(text)});
}

void Main::ShowUIType(game::ShowUIType layout) {
  ShowUItype = layout;
  rtCharacterMgr->ShowRufoInfo(layout);
  characterUICameraMgr->ShowRufoInfo(layout);
}

void Main::ShowDebug() {
  constexpr int kTaps = 5;
  if (++count % kTaps != 0) return;
  engine::SceneObject& layer = *SceneControllerManager->TransformRootUIDebug;
  DebugPages::Instance().FillLayer(layer);
  layer.SetActive(!layer.ActiveSelf());
}

void Main::FlushDebugStatus(bool isDebug) {
  if (!isDebug) return;
  AppConst& build = AppConst::Get();
  build.IsDebugPanel = build.IsBlDebug = build.IsBlDebugLog = true;
  DebugSettingsController::Instance().ShowDebugSetting = true;
  engine::SetConsoleLog(true);
}

void Main::SetGuideBox(int& collected, int& perBox) { perBox = collected = std::max(collected, 1); }

}  // namespace game
