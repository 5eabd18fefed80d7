#include "shops/arena/ziz_pause_state.h"

#include "data/save/rz_time_date_mgr.h"
#include "publisher/runner_report_record_manager.h"
#include "runner/core/runner_entry_data.h"
#include "runner/core/runner_state.h"
#include "runner/powers/buff_ui_controller.h"
#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(ZIZPauseUIController).MustBind();

void ZIZPauseState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::Home) return gameStateManager->runnerState->TryToEndGame(true);
  if (action != GameAction::Close && action != GameAction::BackButton) return BaseGameState::OnAction(action, data);
  RunnerEntryData entry;
  entry.AfterGiveUp = true;
  ChangeState(GameStates::Runner, Value::Of(entry));
  if (auto* panel = BuffUIController::Instance()) panel->ReStart();
}

void ZIZPauseUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("ButtonResume", ButtonResume)("ButtonHome", ButtonHome);
}

void ZIZPauseUIController::OnAwake() {
  UIController::OnAwake();
  ButtonResume->RegisterClick(*gameStateManager, GameAction::Close);
  ButtonHome->RegisterClick(*gameStateManager, GameAction::Home);
}

void ZIZPauseUIController::OnEnable() {
  RunnerReportRecordManager::Instance().InPauseTimeList.push_back(RZTimeDateMgr::GetNowTimeSpan(false));
}

void ZIZPauseUIController::OnDisable() {
  RunnerReportRecordManager::Instance().OutPauseTimeList.push_back(RZTimeDateMgr::GetNowTimeSpan(false));
}

}  // namespace game
