#include "home/hub/home_state.h"

#include "audio/game_audio_event_manager.h"
#include "data/loading_time_log.h"
#include "engine/objects/world.h"
#include "publisher/runner_report_record_manager.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_entry_data.h"
#include "runner/core/rz_game_manager.h"
#include "runner/effects/environment_shader_controller.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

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
  if (!nextState || nextState->GameState != GameStates::BuilderState)
    Main::Instance().gameAudioEventManager->SetMusicState(MusicState::StopAll);
}

std::optional<GameStates> HomeState::ScreenOf(GameAction action) {
  switch (action) {
    case GameAction::BackButton:
      return GameStates::Exit;
    case GameAction::Shop:
      return GameStates::RZShopState;
    case GameAction::Skin:
      return GameStates::SkinState;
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
    default:
      return std::nullopt;
  }
}

void HomeState::OnAction(GameAction action, const Value& data) {
  if (const auto screen = ScreenOf(action))
    ChangeState(*screen);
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
  ChangeState(GameStates::Runner, Value::Of(entry));
}

}  // namespace game
