/*
 * Runs the pause popup of the arena's run. Entering it halts the boss QTE process of RunnerState
 * and leaving it lets that process resume, so the two calls have to stay paired. The popup's
 * buttons send No to end the run and Yes to carry on, and both take effect only while RunnerState
 * is still active.
 */
#include "shops/arena/ziz_pause_state.h"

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

CLASS(ZIZPauseUIController).MustBind();

void ZIZPauseState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::Endless_Pause);  // the run's exit has just ended its own
  gameStateManager->StateOf<RunnerState>().PauseBossQteProcess();
}

void ZIZPauseState::OnExit(BaseGameState*, const Value&) {
  gameStateManager->StateOf<RunnerState>().ResumeBossQteProcess();
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None);
}

void ZIZPauseState::OnAction(GameAction action, const Value&) {
  // With no active run there is nothing to end or resume, so whatever the action is, the popup
  // just goes back.
  if (!gameStateManager->IsActive(gameStateManager->StateOf<RunnerState>())) return GoBack();
  if (action == GameAction::No) {
    // The finish type is written first, so that it is in place when TryToEndGame runs.
    Main::Instance().runnerManager->runnerStateData->FinishType = "cancel";
    gameStateManager->StateOf<RunnerState>().TryToEndGame(true);
  } else if (action == GameAction::Yes ||
             action == GameAction::BackButton) {  // the key that paused the run also lets it go on
    ChangeState(GameStates::Runner, Value::Of(RunnerEntryData{.AfterGiveUp = true}));
    // The instance may be null, and then there is nothing to restart.
    if (auto* boosts = BuffUIController::Instance()) boosts->ReStart();
  }
}

void ZIZPauseUIController::Describe(engine::Fields& f) {
  RunPauseUIController::Describe(f);
  f("btn_goMain", btn_goMain)("btn_goBack", btn_goBack)("btn_goClose", btn_goClose);
}

void ZIZPauseUIController::OnAwake() {
  btn_goMain->RegisterClick(*gameStateManager, GameAction::No);
  btn_goBack->RegisterClick(*gameStateManager, GameAction::Yes);
  btn_goClose->RegisterClick(*gameStateManager, GameAction::Yes);
}

}  // namespace game
