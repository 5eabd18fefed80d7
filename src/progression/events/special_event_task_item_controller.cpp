#include "progression/events/special_event_task_item_controller.h"

#include "data/items/rz_item_mgr.h"
#include "data/save/rz_time_date_mgr.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "foundation/text/localization_manager.h"
#include "foundation/threading/timer_manager.h"
#include "progression/events/special_event_views.h"
#include "progression/events/special_events_manager.h"
#include "publisher/sdk_center_manager.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/images/palette.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(SpecialEventTaskItemController).MustBind().Needs(engine::Bookmark, "Intro");

namespace {

constexpr float kOpenHeight = 900, kFinishedHeight = 600;
constexpr double kSlideApart = 0.08;  // seconds

}  // namespace

void SpecialEventTaskItemController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("TaskObj", TaskObj)("TaskNotObj", TaskNotObj)("TitleText", TitleText)("TaskDescText", TaskDescText);
  f("TimeText", TimeText)("TaskNotTimeText", TaskNotTimeText)("RefreshText", RefreshText)("TaskIcon", TaskIcon);
  f("RefreshFreeIcon", RefreshFreeIcon)("RefreshIcon", RefreshIcon)("TimeObj", TimeObj);
  f("RewardItemParent", RewardItemParent)("GoBtn", GoBtn)("RefreshBtn", RefreshBtn);
  f("TaskNotRefreshBtn", TaskNotRefreshBtn)("RewardTarge", RewardTarge);
  f("LayoutElement", layoutElement)("Plover_Seq", Plover_Seq);
}

void SpecialEventTaskItemController::Init(FCGameStateManager& states, int taskbarId, int place) {
  taskbarId_ = taskbarId;
  GoBtn->RegisterClick(states, GameAction::SpecialEvent_Go, taskbarId);
  RefreshBtn->RegisterClick(states, GameAction::SpecialEvent_Refresh, taskbarId);
  TaskNotRefreshBtn->RegisterClick(states, GameAction::SpecialEvent_QuickRefresh, taskbarId);
  RefreshData();
  Plover_Seq->Play("Intro", false, {}, kSlideApart * place);
}

const GoalState* SpecialEventTaskItemController::Bar() const {
  return SpecialEvents().goalsData.GetGoalStateByTaskbarId(taskbarId_);
}

// Every change of the board also replaces what has expired on it meanwhile.
void SpecialEventTaskItemController::RefreshPageCallback(int taskbarId) {
  const GoalState* bar = Bar();
  if (!bar) return;
  if (taskbarId == taskbarId_ || bar->TaskId != taskId_ || bar->IsFinish != showsFinished_)
    RefreshData();
  else
    SetRefreshBtnInfo();
}

void SpecialEventTaskItemController::RefreshData() {
  const GoalState* bar = Bar();
  if (!bar) return;
  taskId_ = bar->TaskId;
  showsFinished_ = bar->IsFinish;
  TaskObj->SetActive(!bar->IsFinish);
  TaskNotObj->SetActive(bar->IsFinish);
  layoutElement->SetPreferred(engine::Axis::Vertical, bar->IsFinish ? kFinishedHeight : kOpenHeight);
  if (bar->IsFinish)
    SetCountdown(true);
  else
    RefreshPage(*bar);
}

void SpecialEventTaskItemController::RefreshPage(const GoalState& bar) {
  const SpecialEventMission* task = SpecialEventsGoalsData::GetSpecialEventMissionById(bar.TaskId);
  const SpecialEventMian* row = SpecialEventsGoalsData::GetSpecialEventMianById(bar.TaskbarId);
  if (!task || !row) return;
  RefreshBtn->Node().SetActive(row->IsCanRefresh && SpecialEventsGoalsData::GetsNewTasks(taskbarId_));
  SetRefreshBtnInfo();
  TitleText->SetText(L10n::GetText(task->TitleL10));
  event_views::ShowIcon(*TaskIcon, *task);
  event_views::ShowDescription(*TaskDescText, *task, 0);
  event_views::ShowTargets(RewardTarge, *task);
  event_views::ShowPossibleRewards(*RewardItemParent);
  SetCountdown(!bar.IsActivity && row->IsAutoRefresh);
}

void SpecialEventTaskItemController::SetRefreshBtnInfo() {
  const SpecialEventRefreshType kind = SpecialEvents().GetSpecialEventRefreshType(taskbarId_);
  RefreshIcon->Node().SetActive(kind == SpecialEventRefreshType::Video);
  RefreshFreeIcon->Node().SetActive(kind == SpecialEventRefreshType::CurrencyType);
  RefreshText->SetColor(kInk);
  if (kind != SpecialEventRefreshType::CurrencyType) return RefreshText->SetText(L10n::GetText("free"));
  const SpecialEventRefresh& price = *SpecialEventsGoalsData::GetSpecialEventRefreshByIndex(Bar()->BtnRefreshCount);
  const ItemType currency = RZItemMgr::GetCurrencyByString(price.CurrencyType);
  RefreshFreeIcon->SetSprite(RZItemMgr::GetItemIconById(int(currency)));
  RefreshText->SetColor(PriceColor(Main::Instance().rzItemMgr->JudgeCurrencyEnnough(currency, price.CurrencyNum)));
  RefreshText->SetText(std::to_string(price.CurrencyNum));
}

void SpecialEventTaskItemController::SetCountdown(bool runs) {
  const TimerManager::PerFire tick{this, &SpecialEventTaskItemController::FireAction};
  TimeObj->SetActive(runs);
  TimerManager::Instance().Remove(tick);
  if (!runs) return;
  FireAction(0);
  TimerManager::Instance().DoTimer(1, tick, 0);
}

void SpecialEventTaskItemController::FireAction(float elapsed) {
  const GoalState* bar = Bar();
  if (!bar) return;
  if (bar->TaskId != taskId_ || bar->IsFinish != showsFinished_) return RefreshData();
  const double left = (bar->GetRefreshTime() - engine::DateTime::Now()).TotalSeconds();
  (bar->IsFinish ? TaskNotTimeText : TimeText)->SetText(RZTimeDateMgr::Sec_to_hms(int64_t(std::max(left, 0.0))));
  TaskNotRefreshBtn->Node().SetActive(SdkCenterManager::Instance().CheckIsHaveViedoCache());
  if (!bar->IsFinish) SetRefreshBtnInfo();  // the day's first one is free again from a certain hour on
  if (elapsed == 0 || left > 0) return;
  SpecialEvents().goalsData.RemoveTaskbarListByTaskId(taskbarId_, taskId_);
  RefreshData();
}

}  // namespace game
