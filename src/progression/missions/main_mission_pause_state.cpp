#include "progression/missions/main_mission_pause_state.h"

#include "data/items/rz_item_mgr.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/text/format.h"
#include "foundation/text/localization_manager.h"
#include "progression/missions/main_mission_manager.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "runner/core/runner_entry_data.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state.h"
#include "runner/powers/buff_ui_controller.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

CLASS(MainMissionPauseUIController).MustBind();

void MainMissionPauseState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::Endless_Pause);  // the run's exit has just ended its own
  static_cast<MainMissionPauseUIController&>(*uiController).InitUI();
  gameStateManager->StateOf<RunnerState>().PauseBossQteProcess();
}

void MainMissionPauseState::OnAction(GameAction action, const Value&) {
  if (action == GameAction::No) {
    Main::Instance().runnerManager->runnerStateData->FinishType = "cancel";
    gameStateManager->StateOf<RunnerState>().TryToEndGame(true);
  } else if (action == GameAction::Yes || action == GameAction::BackButton) {
    ChangeState(GameStates::Runner, Value::Of(RunnerEntryData{.AfterGiveUp = true}));
    if (auto* panel = BuffUIController::Instance()) panel->ReStart();
  }
}

void MainMissionPauseState::OnExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnExit(nextState, data);
  gameStateManager->StateOf<RunnerState>().ResumeBossQteProcess();
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None);
}

void MainMissionPauseUIController::Describe(engine::Fields& f) {
  RunPauseUIController::Describe(f);
  f("btn_goMain", btn_goMain)("btn_goBack", btn_goBack)("MainMissionIcon", MainMissionIcon);
  f("MissionDesc", MissionDesc)("FillAmount", FillAmount)("AmountText", AmountText)("CompleteTxt", CompleteTxt);
}

void MainMissionPauseUIController::OnAwake() {
  btn_goMain->RegisterClick(*gameStateManager, GameAction::No);
  btn_goBack->RegisterClick(*gameStateManager, GameAction::Yes);
}

void MainMissionPauseUIController::InitUI() {
  MainMissionManager& missions = *Main::Instance().mainMissionManager;
  const MainMissionInfo* info = missions.mainMissionGoalsState.GetMainMissionById(missions.CurMissionId());
  if (!info) return;
  const MainMission& mission = *missions.GetMainMissionConfigById(info->id);
  const int count = info->curNum + missions.GetFillAmount(info->id);
  const bool isComplete = count >= info->totalNum;
  MainMissionIcon->SetSprite(RZItemMgr::GetItemIconImageName(mission.icon));
  MissionDesc->SetText(HighlightMissionText(L10n::GetText(mission.detail)));
  FillAmount->SetFillAmount(isComplete ? 1 : float(count) / float(info->totalNum));
  AmountText->SetText(engine::Format("{0}/{1}", count, info->totalNum));
  AmountText->Node().SetActive(!isComplete);
  CompleteTxt->Node().SetActive(isComplete);
}

}  // namespace game
