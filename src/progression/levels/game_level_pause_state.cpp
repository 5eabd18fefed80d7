#include "progression/levels/game_level_pause_state.h"

#include "progression/levels/game_level_end_state.h"
#include "progression/levels/level_widgets.h"
#include "publisher/runner_report_record_manager.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "runner/core/runner_entry_data.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state.h"
#include "runner/core/runner_state_data.h"
#include "runner/powers/buff_ui_controller.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

CLASS(GameLevelPauseUIController).MustBind();

void GameLevelPauseState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  Screen().Init();
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::GameLevel_Pause);
}

void GameLevelPauseState::OnExit(BaseGameState*, const Value&) {
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None);
}

void GameLevelPauseState::OnAction(GameAction action, const Value&) {
  RunnerState& run = gameStateManager->StateOf<RunnerState>();
  if (!gameStateManager->IsActive(run)) return GoBack();
  if (action == GameAction::Yes || action == GameAction::BackButton) {
    RunnerReportRecordManager::Instance().InitRoundId();
    ChangeState(GameStates::Runner, Value::Of(RunnerEntryData{.AfterGiveUp = true}));
    if (auto* boosts = BuffUIController::Instance()) boosts->ReStart();
  } else if (action == GameAction::No || action == GameAction::Restar) {
    Main::Instance().runnerManager->runnerStateData->FinishType = "cancel";
    run.TryToEndGame(true);
    if (action == GameAction::Restar) gameStateManager->StateOf<GameLevelEndState>().RestarGameLevel();
  }
}

void GameLevelPauseUIController::Describe(engine::Fields& f) {
  RunPauseUIController::Describe(f);
  f("btn_restart", btn_restart)("btn_continue", btn_continue)("btn_goBack", btn_goBack)("missionItems", missionItems);
}

void GameLevelPauseUIController::OnAwake() {
  btn_restart->RegisterClick(*gameStateManager, GameAction::Restar);
  btn_continue->RegisterClick(*gameStateManager, GameAction::Yes);
  btn_goBack->RegisterClick(*gameStateManager, GameAction::No);
}

void GameLevelPauseUIController::Init() {
  GameLevelMissionItem::InitAll(missionItems, GameLevelMissionItem::MissionEnterType::Pause);
}

}  // namespace game
