#include "progression/events/special_event_pasue_ui_state.h"

#include "engine/interface/image.h"
#include "engine/interface/slider.h"
#include "engine/interface/text.h"
#include "progression/events/special_event_views.h"
#include "progression/events/special_events_manager.h"
#include "runner/core/runner_entry_data.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state.h"
#include "runner/powers/buff_ui_controller.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

CLASS(SpecialEventPasueUIController).MustBind();

void SpecialEventPasueUIState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  gameStateManager->StateOf<RunnerState>().PauseBossQteProcess();
  event_views::ShowRunPanel(false);
}

void SpecialEventPasueUIState::OnExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnExit(nextState, data);
  gameStateManager->StateOf<RunnerState>().ResumeBossQteProcess();
  event_views::ShowRunPanel(true);
}

void SpecialEventPasueUIState::OnAction(GameAction action, const Value&) {
  Main& root = Main::Instance();
  if (action == GameAction::Yes) {
    root.specialEventsManager->m_CurStage = 0;
    root.runnerManager->runnerStateData->FinishType = "cancel";
    gameStateManager->StateOf<RunnerState>().TryToEndGame(true);
  } else if (action == GameAction::No || action == GameAction::BackButton) {  // the key that paused lets it go on
    ChangeState(GameStates::Runner, Value::Of(RunnerEntryData{.AfterGiveUp = true}));
    if (auto* panel = BuffUIController::Instance()) panel->ReStart();
  }
}

void SpecialEventPasueUIController::Describe(engine::Fields& f) {
  RunPauseUIController::Describe(f);
  f("GoBack", GoBack)("GoMain", GoMain)("GoClose", GoClose)("ItemParent", ItemParent)("TaskDescText", TaskDescText);
  f("TaskIcon", TaskIcon)("TaskFillAmount", TaskFillAmount)("RewardTarges", RewardTarges)("RewardStars", RewardStars);
}

void SpecialEventPasueUIController::OnAwake() {
  GoClose->RegisterClick(*gameStateManager, GameAction::No);
  GoBack->RegisterClick(*gameStateManager, GameAction::No);
  GoMain->RegisterClick(*gameStateManager, GameAction::Yes);
  InitData();
}

void SpecialEventPasueUIController::InitData() {
  constexpr float kStarShare = 0.33f;  // each star takes a third of the bar
  const SpecialEventsManager& events = *Main::Instance().specialEventsManager;
  const SpecialEventMission* task = events.CurrentTask();
  if (!task) return;
  const int index = events.CurrentTargetIndex();
  event_views::ShowIcon(*TaskIcon, *task);
  event_views::SetBar(*TaskFillAmount, (events.GetFillAmount(index) + float(index)) * kStarShare);
  event_views::ShowDescription(*TaskDescText, *task, index);
  event_views::ShowPossibleRewards(*ItemParent);
  event_views::ShowTargets(RewardTarges, *task);
  for (size_t star = 0; star < RewardStars.size(); ++star) RewardStars[star]->SetActive(int(star) < index);
}

}  // namespace game
