#include "home/hub/home_state.h"

#include "audio/game_audio_event_manager.h"
#include "characters/model_to_ui_mgr.h"
#include "data/assets/resource_manager.h"
#include "data/assets/rz_resource_manager.h"
#include "data/loading_time_log.h"
#include "data/save/login_body.h"
#include "data/save/net_mgr.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/mesh.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/geometry/physics.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/objects/world.h"
#include "engine/platform/input.h"
#include "home/builder/builder_manager.h"
#include "home/hub/home_controller.h"
#include "home/hub/home_ui_controller.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "progression/guide/vi_vivor_openfun_mgr.h"
#include "progression/missions/main_mission_global_instance.h"
#include "progression/missions/main_mission_manager.h"
#include "publisher/rz_ad_mgr.h"
#include "publisher/sdk_center_manager.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "runner/character/character_animation_events.h"
#include "runner/character/character_figure.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/rt_character_mgr.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_entry_data.h"
#include "runner/core/runner_manager.h"
#include "runner/core/rz_game_manager.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/effects/screen_fades.h"
#include "shell/actions/game_action.h"
#include "shell/layout/ui_manager.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"
#include "shops/offers/daily_sign_in.h"

namespace game {

namespace {

using HeroAction = MainCharacterAnimationController::Action;

// Whether the finger is on his body, as it is when he stands still.
bool IsOnHero(engine::Vec2 finger, const engine::Camera& camera) {
  const auto& body = *Hero().characterController->BodyRenderer->Get<engine::SkinnedMeshRenderer>();
  const engine::Bounds bounds = TransformBounds(body.Node().LocalToWorld(), body.mesh->GetBounds());
  const engine::Vec3 eye = camera.Node().Position(), way = camera.ScreenToWorld({finger, 1}) - eye;
  return engine::RayHitsBox(eye, glm::normalize(way), camera.farClip, {bounds.center, bounds.extents}).has_value();
}

// Where a button of the hub leads; nothing for other actions.
std::optional<GameStates> ScreenOf(GameAction action) {
  switch (action) {
    case GameAction::BackButton:
      return GameStates::Exit;
    case GameAction::Shop:
      return GameStates::RZShopState;
    case GameAction::Skin:
      return GameStates::SkinState;
    case GameAction::Home:
      return GameStates::Home;
    case GameAction::Settings:
      return GameStates::Settings;
    case GameAction::Box:
      return GameStates::BountyBoxes;
    case GameAction::PlayerInfo:
      return GameStates::PlayerInfo;
    case GameAction::MainMission:
      return GameStates::MainMissionState;
    case GameAction::SpecialEvent:
      return GameStates::SpecialEventState;
    case GameAction::Map:
      return GameStates::BuilderState;
    case GameAction::GameLevel:
      return GameStates::GameLevel;
    default:
      return std::nullopt;
  }
}

}  // namespace

// --- coming and going ---

void HomeState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  homeController = sceneController->Get<HomeController>();
  homeUIController = uiController->Get<HomeUIController>();
  homeUIController->Init();
  homeController->Init(*homeUIController);
  Main::Instance().environmentShaderController->ApplyDefaultEnvironmentConfig(false);
}

BaseGameState* HomeState::OnPreEnter(BaseGameState* previousState, const Value& data) {
  Main::Instance().environmentShaderController->SetWorldCurvatureEnabled(true, false);
  Main::Instance().builderManager->OnCurvatureUpdate();
  return BaseGameState::OnPreEnter(previousState, data);
}

void HomeState::OnEnter(BaseGameState* previousState, const Value& data) {
  Main& root = Main::Instance();
  root.cameraFollowPlayer->setCameraState(false);
  root.rtCharacterMgr->SetCameraState(false);
  IsTransitioning = TriggerRunnerLoad = false;
  stayed_ = 0;
  const auto* entry = data.As<HomeStateData>();
  entry_ = entry ? *entry : HomeStateData();
  SetActiveCamera(true, false);
  root.cameraFollowPlayer->ApplySettingsForGameState(GameStateMode::Home);
  homeUIController->TryShowTutorialAndMainUi(IsTutorialAllowed());
  const bool stays = entry_.Scenario != HomeStateScenario::GoDirectlyToGameLevel;  // that page has the menus' piece
  if (stays && gameStateManager->CurrentState == this) root.gameAudioEventManager->SetMusicState(MusicState::Hub);
  LoadAndSetCharacter();
  SubscribeToAnimationEvents(true);
  Hero().mainCharacterAnimationController->SetAnimationAction(HeroAction::IdelRun);
  if (entry_.Scenario == HomeStateScenario::GoDirectlyToRunner) return GameActionGo();

  homeUIController->RefreshBtns();
  homeController->OnEnter(false);
  if (entry_.RunAgain) {
    PrepareEndlessRun();
    GameActionGo();
  } else if (previousState && previousState->GameState == GameStates::GameOver) {
    homeController->RunIEUnloadUnusedResources();
  }
  UpdateAds(previousState);
  if (root.builderManager->isFirstWorldUnlock && !entry_.RunAgain) homeUIController->ShowChangeWorldGuide();
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::Home);
  if (!stays && gameStateManager->CurrentState == this) ChangeState(GameStates::GameLevel);
}

bool HomeState::IsTutorialAllowed() const {
  return entry_.Scenario == HomeStateScenario::None || entry_.Scenario == HomeStateScenario::FromCharacterScreen ||
         entry_.Scenario == HomeStateScenario::PerformanceChangedInSettings;
}

void HomeState::LoadAndSetCharacter() {
  Main& root = Main::Instance();
  root.mainMissionManager->WearChapterSkins();
  CharacterManager& characters = *root.characterManager;
  characters.ReplaceSelectedCharacter();
  const std::string id = characters.State.CurrentSelectCharacterId;
  characters.LoadCharacter(id, false);
  characters.SetCharacterSelected(id);
  characters.OnUpdate(0.01f);  // so that he has a pose in the first picture
  homeUIController->SetCharacter(Hero());
  FCCharacterController& figure = *Hero().characterController;
  EnvironmentShaderController& environment = *root.environmentShaderController;
  environment.UpdateEnvironment(figure.Node().Position(), false);
  // As if he were in the air: on his small cloud there is room for the round shadow alone.
  figure.SetShadowValues(environment.DefaultEnvironmentConfig.HeroShadowParams.y, 1);
  figure.figure->Reset();
}

void HomeState::UpdateAds(const BaseGameState* previousState) {
  RZADMgr& ads = RZADMgr::Instance();
  const bool isLearning = !Main::Instance().viVivorGuideMgr->IsTutorialDone();
  if (isLearning)
    ads.InitTutorialCount();
  else
    ads.TutorialProtectTime_NoAD = false;
  ads.TutorialProtectBanner_NoAD = isLearning;
  if (!entry_.RunAgain)
    ads.OnStateEntered(previousState ? engine::NameOf(previousState->GameState) : "", engine::NameOf(GameState));
}

void HomeState::OnPreExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnPreExit(nextState, data);
  leaves_.Release();
  SubscribeToAnimationEvents(false);
  if (!homeController) return;  // everything was closed before the change
  homeController->OnExit();
  if (nextState && nextState->GameState != GameStates::CharacterSelection) homeUIController->ShowHomeUI(false);
}

void HomeState::OnExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnExit(nextState, data);
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None);
  if (!nextState || nextState->GameState != GameStates::BuilderState)
    Main::Instance().gameAudioEventManager->SetMusicState(MusicState::StopAll);
}

// --- actions ---

void HomeState::OnAction(GameAction action, const Value& data) {
  if (IsTransitioning) return;
  if (action == GameAction::PlayerInfo && Main::Instance().viVivorGuideMgr->mGuideIng) return;
  if (const auto screen = ScreenOf(action)) {
    if (action == GameAction::Box) Main::Instance().ShowUIType(ShowUIType::box);
    ChangeState(*screen);
    return;
  }
  switch (action) {
    case GameAction::Close:
      break;
    case GameAction::Go:
      OnGoPressed();
      break;
    case GameAction::PreviousWorld:
    case GameAction::NextWorld:
      SelectWorld(action == GameAction::NextWorld);
      break;
    case GameAction::OppoMoreGame:
      SdkCenterManager::Instance().oppoLeisure();
      break;
    case GameAction::ScrollDown:
      StartPosition = engine::Input::MousePosition();
      break;
    case GameAction::ScrollUp:
      OnScrollUp();
      break;
    default:
      BaseGameState::OnAction(action, data);
  }
}

void HomeState::OnScrollUp() {
  constexpr float kShortestSwipe = 10;  // pixels
  if (!StartPosition) return;
  const engine::Vec2 finger = engine::Input::MousePosition();
  const float right = finger.x - std::exchange(StartPosition, std::nullopt)->x;
  if (std::fabs(right) >= kShortestSwipe) return SelectWorld(right < 0);
  if (IsOnHero(finger, *homeController->StateCamera)) Main::Instance().rtCharacterMgr->PickIdleAnimation();
}

void HomeState::SelectWorld(bool next) {
  BuilderManager& builder = *Main::Instance().builderManager;
  if (next && builder.isFirstWorldUnlock) {
    homeUIController->CanClickHomeUIBtns(true);
    builder.EndWorldLesson();
  }
  if (next)
    homeController->ClickMoveRight();
  else
    homeController->ClickMoveLeft();
  homeUIController->RefreshBtns();
}

void HomeState::UnLockSelectWorld(int worldIndex) {
  homeController->RefreshWorld(worldIndex);
  homeUIController->RefreshBtns();
}

// --- the way into a run ---

void HomeState::PrepareEndlessRun() {
  Main& root = Main::Instance();
  root.viVivorOpenfunMgr->mVorodZIZ = true;
  root.RZGameMgr->ChooseRun(RunnerType::Endless);
  LoginBody& record = Record();
  if (record.firstEnterEndless == 0) record.firstEnterEndless = 1;
}

void HomeState::OnGoPressed() {
  Main& root = Main::Instance();
  root.gameAudioEventManager->SetMusicState(MusicState::StopAll);
  root.mainMissionManager->OpenToken();
  PrepareEndlessRun();
  if (Record().enterEndlessCount == 0) NetMgr::Instance().SaveToServer(UpdateType::isPassBaseRunnerTutorial, 0);
  GameActionGo();
}

void HomeState::GameActionGo() {
  Main& root = Main::Instance();
  RZADMgr::Instance().HideBanner();
  LoadingTimeLog::Instance().Begin(LoadingTimeType::EnterRunner);
  if (MainMissionManager& missions = *root.mainMissionManager; missions.IsRunnerMainMissionEnabled()) {
    const bool isDone = missions.CheckMissionState(missions.CurMissionId()) == ChapterMissionType::Finish;
    MainMissionGlobalInstance::Instance().RunnerGoMissionid = isDone ? 0 : missions.CurMissionId();
  }
  IsTransitioning = true;
  leaves_.Take(root.characterManager->LeavesHub);
  homeController->PauseHubHover(true);
  root.cameraFollowPlayer->setCameraState(true);
  SetActiveCamera(false, true);
  root.cameraFollowPlayer->FadeInFadeOutOfWhiteController->FadeIn(2.5f, 0.5f);  // white when the clip lets the run load

  SubscribeToAnimationEvents(true);  // a skin that he got here has made him anew
  FCCharacterController& figure = *Hero().characterController;
  figure.Node().SetRotation(engine::kNoRotation);
  root.gameAudioEventManager->SetMusicState(MusicState::Hub);
  root.gameAudioEventManager->SetMusicState(MusicState::Go);
  root.runnerManager->PrepareMusic();
  Hero().mainCharacterAnimationController->SetAnimationAction(HeroAction::HomeToRunner);
  if (figure.Go_Effect) {
    figure.Go_Effect->SetActive(false);
    figure.Go_Effect->SetActive(true);
  }
  root.rtCharacterMgr->x = 0;
  root.characterManager->OnUpdate(engine::Time::Delta());
  homeUIController->Hide();
  root.modelToUIMgr->ClearSceneObject();
}

void HomeState::SetActiveCamera(bool hubCamera, bool clamped) {
  constexpr float kNever = 20;  // seconds into the clip at which the run's own view would take over
  Main& root = Main::Instance();
  CameraFollowPlayer& runCamera = *root.cameraFollowPlayer;
  homeController->EnableCamera(hubCamera);
  if (hubCamera) {
    root.uiManager->SetMainCamera(homeController->StateCamera.Get(), homeController->StateCameraDepth());
    runCamera.SetCameraMode(CameraFollowMode::Disabled);
  } else {
    root.uiManager->SetMainCamera(runCamera.camera.Get(), 1);
    runCamera.SetAnimatedCameraMode(kNever, kNever + 2, {.clamped = clamped});
  }
}

void HomeState::SubscribeToAnimationEvents(bool subscribe) {
  if (subscribedTo_) {
    subscribedTo_->OnHomeToRunnerLoad.Remove(this, &HomeState::LoadRunner);
    subscribedTo_->OnIntroEnd.Remove(this, &HomeState::OnIntroIdleDone);
  }
  subscribedTo_ = subscribe ? Hero().characterAnimationEvents.Get() : nullptr;
  if (!subscribedTo_) return;
  subscribedTo_->OnHomeToRunnerLoad.Add(this, &HomeState::LoadRunner);
  subscribedTo_->OnIntroEnd.Add(this, &HomeState::OnIntroIdleDone);
}

void HomeState::LoadRunner() {
  RZResourceManager::Instance().Destroy();
  ResourceManager::UnloadUnusedResources();
  TriggerRunnerLoad = true;
}

void HomeState::OnCloseDoorAnimationFinish() {
  TriggerRunnerLoad = true;
  Hero().mainCharacterAnimationController->SetAnimationAction(HeroAction::HomeToRunner);
}

void HomeState::OnUpdate() {
  BaseGameState::OnUpdate();
  if (TryOfferSignIn()) return;
  homeUIController->SetMainMissionAnim();
  Main::Instance().cameraFollowPlayer->FadeInFadeOutOfWhiteController->OnUpdate();
}

// After whatever else is due: that opens at once, and the hub is entered again.
bool HomeState::TryOfferSignIn() {
  constexpr float kOthersFirst = 0.5f;  // seconds
  Main& root = Main::Instance();
  stayed_ += engine::Time::Delta();
  const std::pair now(engine::DateTime::Now().Date(), Record().enterEndlessCount);
  if (offered_ == now || stayed_ < kOthersFirst || IsTransitioning || TriggerRunnerLoad) return false;
  if (!root.viVivorGuideMgr->IsTutorialDone() || root.viVivorGuideMgr->mGuideIng) return false;
  if (root.builderManager->isFirstWorldUnlock) return false;
  if (!DailySignIn::IsDue() || ChangeState(GameStates::SignIn)) offered_ = now;
  return gameStateManager->CurrentState != this;
}

void HomeState::OnLateUpdate() {
  BaseGameState::OnLateUpdate();
  if (TriggerRunnerLoad) {  // in every frame until the change is accepted; only the current state gets this step
    IsTransitioning = false;
    Hero().characterController->Node().SetPosition(engine::Vec3(0));
    ChangeState(GameStates::Runner, Value::Of(RunnerEntryData{.FromHome = true}));
  } else if (IsTransitioning) {
    Main::Instance().cameraFollowPlayer->OnLateUpdate(Hero().characterController->Node().Position(),
                                                      engine::Time::Delta());
  }
}

}  // namespace game
