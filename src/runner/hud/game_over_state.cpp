#include "runner/hud/game_over_state.h"

#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "engine/drawing/camera.h"
#include "home/hub/home_state_data.h"
#include "progression/events/special_events_manager.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "progression/missions/main_mission_manager.h"
#include "publisher/reward_video.h"
#include "publisher/sdk_center_manager.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "runner/character/character_manager.h"
#include "runner/character/rt_character_mgr.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state.h"
#include "runner/core/rz_game_manager.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/effects/screen_fades.h"
#include "runner/hud/game_over_controller.h"
#include "runner/hud/game_over_ui_controller.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

GameOverUIController& GameOverState::Screen() const { return static_cast<GameOverUIController&>(*uiController); }
GameOverController& GameOverState::Scene() const { return static_cast<GameOverController&>(*sceneController); }

void GameOverState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  Main::Instance().environmentShaderController->ApplyDefaultEnvironmentConfig(false);
}

void GameOverState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  Main& root = Main::Instance();
  root.cameraFollowPlayer->setCameraState(false);
  root.ShowUIType(ShowUIType::gameover);
  SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::endless_end_open);
  const bool isSpecialEvent = root.specialEventsManager->IsPlayerInSpecialEventRunner;
  const auto* run = data.As<RunnerStateData>();
  if (run) {
    goldDoubled_ = false;
    haste_.Start();
    Screen().Init(root.runnerManager->LastReceipt());
  }
  Scene().Init(false, isSpecialEvent);
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::Endless_Over);
  if (isSpecialEvent) LeaveSpecialEvent(run);
}

// Coming from the run, the event's own screens open next; when they have closed it goes on to the event's page.
void GameOverState::LeaveSpecialEvent(bool fromRun) {
  Main& root = Main::Instance();
  RunnerStateData& run = *root.runnerManager->runnerStateData;
  root.specialEventsManager->IsPlayerInSpecialEventRunner = false;
  root.cameraFollowPlayer->FadeInFadeOutOfWhiteController->FadeOutInstant();
  if (fromRun) {
    run.ComulativeSpecialEventProgressThisRun = 0;
    return root.specialEventsManager->SaveToPrefs();
  }
  run.ComulativeMainMissionProgressThisRun = 0;
  ChangeState(GameStates::Home, Value::Of(HomeStateData(HomeStateScenario::GoDirectlyToSpecialEvent, false)));
}

void GameOverState::OnExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnExit(nextState, data);
  Main::Instance().RZGameMgr->EndRun();
  if (uiController) Screen().HideChapterReward();  // a screen opens above it
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None);
}

void GameOverState::OnUnload() { Scene().OnExit(); }  // or the hero would end with the scene

void GameOverState::OnAction(GameAction action, const Value& data) {
  Main& root = Main::Instance();
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
      return GoHome(false);
    case GameAction::Restart:
      if (haste_.IsOver()) RestartGleamwise();
      return;
    case GameAction::Builder:
      ChangeState(GameStates::Home, Value::Of(HomeStateData(HomeStateScenario::GoDirectlyToBuilder, Value(0))));
      return;
    case GameAction::Map:
      ChangeState(GameStates::BuilderState);
      return;
    case GameAction::Box:
      root.ShowUIType(ShowUIType::box);
      ChangeState(GameStates::Home);
      ChangeState(GameStates::BountyBoxes);
      return;
    case GameAction::VideoRewards:
      SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::endless_end_double);
      return PlayDoublingVideo();
    case GameAction::Confirm:
      root.viVivorGuideMgr->TriggerGuide();
      return Screen().HideChapterReward();
    case GameAction::WatchVideo:
    case GameAction::Claim:
    case GameAction::NextGuide:
      return;
    default:
      BaseGameState::OnAction(action, data);
  }
}

// The gold is his also when he has left the screen by then, perhaps for the next run.
void GameOverState::PlayDoublingVideo() {
  const int gold = Main::Instance().runnerManager->LastReceipt().gold;
  RewardVideo::Play(ADPositon::endlessGameEnd, Items(),
                    [this, gold, asking = engine::Ref<GameOverUIController>(&Screen())] {
                      if (asking) return OnGoldDoubled();
                      Items().AddCurrency(ItemType::Gold, gold, GameItemChangedReason::Video);
                      GameDataManager::SaveAll();
                    });
}

void GameOverState::OnGoldDoubled() {
  if (std::exchange(goldDoubled_, true)) return;
  Main::Instance().runnerManager->AddRewardsOnEndRun(true);
  Screen().VideoDoubleDone({});
  if (gameStateManager->CurrentState == this) GoHome(false);
}

void GameOverState::RestartGleamwise() {
  Main& root = Main::Instance();
  root.mainMissionManager->OpenToken();
  root.RZGameMgr->ChooseRun(RunnerType::Endless);
  GoHome(true);
}

void GameOverState::GoHome(bool runAgain) {
  Main::Instance().specialEventsManager->IsPlayerInSpecialEventRunner = false;
  ChangeState(GameStates::Home, Value::Of(HomeStateData(HomeStateScenario::GoDirectlyToZIZMain, runAgain)));
}

}  // namespace game
