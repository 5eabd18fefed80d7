#include "progression/missions/main_mission_state.h"

#include "home/hub/home_state_data.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/missions/main_mission_ui_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/rz_game_manager.h"
#include "shell/actions/game_action.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

MainMissionUIController& MainMissionState::Screen() const {
  return static_cast<MainMissionUIController&>(*uiController);
}

void MainMissionState::OnEnter(BaseGameState* previousState, const Value& data) {
  Main::Instance().ShowUIType(ShowUIType::mainMission);
  BaseGameState::OnEnter(previousState, data);
  Screen().OnEnter();
}

void MainMissionState::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::BackButton:
      if (Screen().GoOn()) return;
      [[fallthrough]];
    case GameAction::Close:
      return Close();
    case GameAction::Go:
      return Go();
    case GameAction::GetMissionReward:
      return Screen().GetMissionRewardShowThxDialog();
    case GameAction::NextReward:
      return Screen().CloseReward();
    case GameAction::NextThxDialog:
    case GameAction::NextNxtDialog:
      return Screen().NextDialog();
    case GameAction::SkipThx:
    case GameAction::SkipNxt:
      return Screen().EndTalk();
    case GameAction::PreChapter:
    case GameAction::NextChapter:
      return Screen().ChangeSelectChapter(action == GameAction::NextChapter ? 1 : -1);
    case GameAction::PreMission:
    case GameAction::NextMission:
      return Screen().ChangeSelectMainMission(action == GameAction::NextMission ? 1 : -1);
    case GameAction::ChapterChangeAnim:
      return Screen().SkipChapterFinish();
    default:
      BaseGameState::OnAction(action, data);
  }
}

void MainMissionState::Close() {
  Main::Instance().ShowUIType(ShowUIType::main);
  ChangeState(GameStates::Home, Value::Of(HomeStateData(HomeStateScenario::None, false)));
  if (const auto& hub = gameStateManager->StateOf(GameStates::Home).uiController) hub->OnLoad();
}

void MainMissionState::Go() {
  Main& root = Main::Instance();
  if (root.mainMissionManager->mainMissionGoalsState.SpecialEventStar != 0) {
    ChangeState(GameStates::SpecialEventState);
    return;
  }
  root.mainMissionManager->OpenToken();
  root.RZGameMgr->ChooseRun(RunnerType::Endless);
  ChangeState(GameStates::Home, Value::Of(HomeStateData(HomeStateScenario::GoDirectlyToRunner, true)));
  root.cameraFollowPlayer->setCameraState(true);
}

}  // namespace game
