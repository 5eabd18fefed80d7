#include "home/hub/home_state.h"

#include "audio/game_audio_event_manager.h"
#include "characters/skins/skin_scene_state.h"
#include "engine/objects/world.h"
#include "home/builder/builder_state.h"
#include "progression/events/special_event_state.h"
#include "progression/missions/main_mission_state.h"
#include "progression/rewards/bounty_boxes_state.h"
#include "publisher/loading_time_log.h"
#include "publisher/runner_report_record_manager.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_entry_data.h"
#include "runner/core/runner_state.h"
#include "runner/core/rz_game_manager.h"
#include "runner/effects/environment_shader_controller.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shops/mall/rz_shop_state.h"
#include "system/account/player_info_state.h"
#include "system/settings/settings_state.h"
#include "system/start/exit_state.h"

namespace game {

void HomeState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  Main& root = Main::Instance();
  root.environmentShaderController->ApplyDefaultEnvironmentConfig(false);
  root.environmentShaderController->SetWorldCurvatureEnabled(true, false);
}

void HomeState::OnEnter(BaseGameState* previousState, const Value& data) {
  Main::Instance().cameraFollowPlayer->ApplySettingsForGameState(GameStateMode::Home);
  BaseGameState::OnEnter(previousState, data);
  engine::Unbuilt("the hub's world, hero and guide");
  if (gameStateManager->CurrentState == this) Main::Instance().gameAudioEventManager->SetMusicState(MusicState::Hub);
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::Home);
  auto* entry = data.As<HomeStateData>();
  if (entry && (entry->RunAgain || entry->Scenario == HomeStateScenario::GoDirectlyToRunner)) GameActionGo();
}

void HomeState::OnExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnExit(nextState, data);
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None);
  if (nextState != gameStateManager->builderState.Get())
    Main::Instance().gameAudioEventManager->SetMusicState(MusicState::StopAll);
}

BaseGameState* HomeState::ScreenOf(GameAction action) const {
  const FCGameStateManager& states = *gameStateManager;
  switch (action) {
    case GameAction::BackButton:
      return states.exitState.Get();
    case GameAction::Shop:
      return states.rzShopState.Get();
    case GameAction::Skin:
      return states.skinSceneState.Get();
    case GameAction::Settings:
      return states.settingsState.Get();
    case GameAction::Box:
      return states.bountyBoxesState.Get();
    case GameAction::PlayerInfo:
      return states.playerInfoState.Get();
    case GameAction::MainMission:
      return states.mainMissionState.Get();
    case GameAction::SpecialEvent:
      return states.specialEventState.Get();
    case GameAction::Map:
      return states.builderState.Get();
    default:
      return nullptr;
  }
}

void HomeState::OnAction(GameAction action, const Value& data) {
  if (BaseGameState* screen = ScreenOf(action))
    ChangeState(screen);
  else if (action == GameAction::Go)
    GameActionGo();
  else if (action != GameAction::Close)
    BaseGameState::OnAction(action, data);
}

void HomeState::GameActionGo() {
  LoadingTimeLog::Instance().Begin(LoadingTimeType::EnterRunner);
  RunnerReportRecordManager::Instance().InitRoundId();
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  audio.SetMusicState(MusicState::Hub);
  audio.SetMusicState(MusicState::Go);
  Main::Instance().RZGameMgr->CurrentRunnerType = RunnerType::Endless;
  RunnerEntryData entry;
  entry.FromHome = true;
  ChangeState(gameStateManager->runnerState.Get(), Value::Of(entry));
}

}  // namespace game
