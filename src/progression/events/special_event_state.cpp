#include "progression/events/special_event_state.h"

#include "engine/interface/event_system.h"
#include "progression/events/special_event_task_item_controller.h"
#include "progression/events/special_event_views.h"
#include "progression/events/special_events_manager.h"
#include "publisher/reward_video.h"
#include "shell/actions/game_action_button.h"
#include "shell/lists/cells.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

CLASS(SpecialEventUIController).MustBind();

void SpecialEventState::OnEnter(BaseGameState* previousState, const Value& data) {
  Main::Instance().ShowUIType(ShowUIType::specialevent);
  BaseGameState::OnEnter(previousState, data);
}

void SpecialEventState::OnAction(GameAction action, const Value& data) {
  const GoalState* bar = SpecialEvents().goalsData.GetGoalStateByTaskbarId(data.Or(-1));
  const bool getsNewTask = bar && SpecialEventsGoalsData::GetsNewTasks(bar->TaskbarId);  // or he pays for nothing
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
      return Close();
    case GameAction::SpecialEvent_Go:
      if (bar && !bar->IsFinish) event_views::StartRun(*this, *bar);
      return;
    case GameAction::SpecialEvent_Refresh:
      if (getsNewTask && !bar->IsFinish) OnActionRefresh(*bar);
      return;
    case GameAction::SpecialEvent_QuickRefresh:
      if (getsNewTask && bar->IsFinish) OnActionWatchVideoSpecialEventClearCd(*bar);
      return;
    default:
      BaseGameState::OnAction(action, data);
  }
}

void SpecialEventState::Close() {
  Main::Instance().ShowUIType(ShowUIType::main);
  ChangeState(GameStates::Home);
  if (const auto& hub = gameStateManager->StateOf(GameStates::Home).uiController) hub->OnLoad();
}

void SpecialEventState::OnActionRefresh(const GoalState& bar) {
  const auto reroll = [this, id = bar.TaskbarId, task = bar.TaskId] { ResetCountByClickRefresh(id, task); };
  if (SpecialEvents().GetSpecialEventRefreshType(bar.TaskbarId) == SpecialEventRefreshType::Video)
    RewardVideo::Play(ADPositon::SpecialEvent_Refresh, *this, reroll);
  else if (const auto lacking = SpecialEvents().TryPayRefresh(bar.TaskbarId))
    ChangeState(GameStates::NotMoneyTipUIState, *lacking);
  else
    reroll();
}

void SpecialEventState::ResetCountByClickRefresh(int taskbarId, int taskId) {
  SpecialEvents().Reroll(taskbarId, taskId);
  if (auto* events = engine::EventSystem::Current()) events->PriceChanged();  // the next one costs more
  RefreshCards(taskbarId);
}

void SpecialEventState::OnActionWatchVideoSpecialEventClearCd(const GoalState& bar) {
  RewardVideo::Play(ADPositon::SpecialEvent_ClearCD, *this, [this, bar] {
    SpecialEvents().SkipCoolDown(bar);
    RefreshCards(bar.TaskbarId);
  });
}

// A video may end after the screen has closed.
void SpecialEventState::RefreshCards(int taskbarId) {
  if (uiController) static_cast<SpecialEventUIController&>(*uiController).ClickRefreshBtn(taskbarId);
}

void SpecialEventUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("CloseBtn", CloseBtn)("ItemParent", ItemParent)("SpecialEventTaskItemController", card_);
}

void SpecialEventUIController::OnAwake() {
  CloseBtn->RegisterClick(*gameStateManager, GameAction::Close);
  SpecialEventsGoalsData& board = SpecialEvents().goalsData;
  board.RefreshTaskbarList();
  for (const GoalState& bar : board.GetGoalStateList()) {
    const bool isOver = bar.IsFinish && (bar.IsActivity || !board.GetsNewTasks(bar.TaskbarId));
    if (isOver || !board.GetSpecialEventMissionById(bar.TaskId) || !board.GetSpecialEventMianById(bar.TaskbarId))
      continue;
    auto& card = AddCell<SpecialEventTaskItemController>(*ItemParent, *card_);
    card.Init(*gameStateManager, bar.TaskbarId, int(SpecialEventItemBases.size()));
    SpecialEventItemBases.push_back(card);
  }
}

void SpecialEventUIController::ClickRefreshBtn(int taskbarId) {
  for (const auto& card : SpecialEventItemBases) card->RefreshPageCallback(taskbarId);
}

}  // namespace game
