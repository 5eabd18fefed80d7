#include "progression/events/special_event_runner_saveme_ui_state.h"

#include "characters/mounts/mount_skill_manager.h"
#include "data/config/run_tables.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/image.h"
#include "engine/interface/slider.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/time.h"
#include "foundation/events/common_events.h"
#include "foundation/text/localization_manager.h"
#include "progression/events/special_event_views.h"
#include "progression/events/special_events_manager.h"
#include "publisher/log_records.h"
#include "publisher/reward_video.h"
#include "publisher/sdk_center_manager.h"
#include "runner/core/runner_entry_data.h"
#include "runner/core/runner_state.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/hud/save_me_state.h"
#include "shell/actions/game_action_button.h"
#include "shell/fc_event_bus.h"
#include "shell/images/palette.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

CLASS(SpecialEventRunnerSavemeUIController).MustBind();

namespace {

void ReportRevive(const char* payment) {
  const auto& bar = SpecialEvents().CurrencyGoalState;
  SdkCenterManager::Instance().ReportAliCloudEvent2(
      AliCloudEvent2::Special_Revive,
      AliCloudSpecialReviveLog(bar ? bar->TaskId : 0, payment, SpecialEvents().m_CurStage));
}

}  // namespace

void SpecialEventRunnerSavemeUIState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  IsRun = false;
  haste_.Start();
  const GameReliveData* offer = SaveMeState::FindOffer();
  if (!offer) return OnSaveMeHandled(false);
  price_ = offer->reliveCost;
  Screen().SetTokenText(price_[0], price_[1]);
  event_views::ShowRunPanel(false);
}

void SpecialEventRunnerSavemeUIController::OnPointerClick(engine::PointerEvent&) { RewardVideo::TouchedBeside(); }

void SpecialEventRunnerSavemeUIState::OnExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnExit(nextState, data);
  RewardVideo::LetTimeGoOn();  // one was asked for and hasn't come; he has left meanwhile
  event_views::ShowRunPanel(true);
}

void SpecialEventRunnerSavemeUIState::OnLateUpdate() {
  BaseGameState::OnLateUpdate();
  if (Screen().IsTimeOut() && !RewardVideo::StopsTime()) OnSaveMeHandled(false);
}

// Nothing goes down to the run: it would open its pause, and that would let the fallen hero go on for nothing.
void SpecialEventRunnerSavemeUIState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::StartCountDown) {
    if (RewardVideo::StopsTime()) return RewardVideo::TouchedBeside();
    Screen().ClickBgSubTime();
  }
  if (action == GameAction::Close || (action == GameAction::BackButton && haste_.IsOver())) OnSaveMeHandled(false);
  if (action == GameAction::SaveMe) HandleSaveMeAction(data);
}

void SpecialEventRunnerSavemeUIState::HandleSaveMeAction(const Value& how) {
  const auto* kind = how.As<ObtainmentType>();
  if (!kind || IsRun) return;
  if (*kind == ObtainmentType::Free) return OnSaveMeHandled(true, 0);
  if (*kind == ObtainmentType::Purchase) return TryToPurchaseSaveMe();
  RewardVideo::PlayWithTimeStopped(ADPositon::SpecialEvent_SaveMe, Screen(), [this] {
    ReportRevive(AliCloudInfoUtil::GetStrReason(GameItemChangedReason::Video));
    OnSaveMeHandled(true);
  });
}

void SpecialEventRunnerSavemeUIState::TryToPurchaseSaveMe() {
  if (!TryPayForSaveMe(price_, ADPositon::SpecialEvent_SaveMe)) return;
  ReportRevive(AliCloudInfoUtil::GetStrCurrencyType(ItemType(price_[0])));
  if (const auto& skill =
          static_cast<RunnerUIController&>(*gameStateManager->StateOf<RunnerState>().uiController).mountSkillManager)
    skill->ResetSkillProgress(false);
  OnSaveMeHandled(true);
}

void SpecialEventRunnerSavemeUIState::OnSaveMeHandled(bool saved, int price) {
  if (std::exchange(IsRun, true)) return;
  if (saved)
    ChangeState(GameStates::Runner, Value::Of(RunnerEntryData{.AfterCrash = true, .SavePrice = price}));
  else
    gameStateManager->StateOf<RunnerState>().TryToEndGame(false);
}

// --- the screen ---

void SpecialEventRunnerSavemeUIController::Describe(engine::Fields& f) {
  RunPauseUIController::Describe(f);
  f("SavemeVideoBtn", SavemeVideoBtn)("SavemeTokenBtn", SavemeTokenBtn)("StartCountDown", StartCountDown);
  f("SavemeFillAmount", SavemeFillAmount)("TimeText", TimeText)("ReliveCostText", ReliveCostText);
  f("TaskFillText", TaskFillText)("TaskDescText", TaskDescText)("ContinueTaskText", ContinueTaskText);
  f("GemsCurrencyText", GemsCurrencyText)("ReliveCostIcon", ReliveCostIcon)("TaskIcon", TaskIcon);
  f("TaskFillAmount", TaskFillAmount)("RewardIcons", RewardIcons)("ItemParent", ItemParent);
}

void SpecialEventRunnerSavemeUIController::OnAwake() {
  SavemeVideoBtn->RegisterClick(*gameStateManager, GameAction::SaveMe, ObtainmentType::Video);
  SavemeTokenBtn->RegisterClick(*gameStateManager, GameAction::SaveMe, ObtainmentType::Purchase);
  StartCountDown->RegisterClick(*gameStateManager, GameAction::StartCountDown);
  SavemeVideoBtn->Node().SetActive(SdkCenterManager::Instance().CheckIsHaveViedoCache());
  Main::Instance().eventBus->AddListener(CommonEvents::RZ_ITEM_DATA_CHANGE,
                                         {this, &SpecialEventRunnerSavemeUIController::ShowGems});
  ShowGems();
  InitData();
}

void SpecialEventRunnerSavemeUIController::ShowGems(const engine::Value&) {
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  GemsCurrencyText->SetText(std::to_string(items.GetCurrency(ItemType::Gems)));
  if (!price_.empty()) ReliveCostText->SetColor(PriceColor(items.JudgeItemEnnough(price_)));
}

void SpecialEventRunnerSavemeUIController::InitData() {
  const SpecialEventMission* task = SpecialEvents().CurrentTask();
  if (!task) return;
  const int index = SpecialEvents().CurrentTargetIndex();
  event_views::ShowIcon(*TaskIcon, *task);
  event_views::ShowOnly(RewardIcons, index);
  event_views::SetBar(*TaskFillAmount, SpecialEvents().GetFillAmount(index));
  event_views::ShowDescription(*TaskDescText, *task, index);
  event_views::ShowPossibleRewards(*ItemParent);
  const std::string missing = event_views::MissingText(*task, SpecialEvents().GetAmmountByState(index));
  TaskFillText->SetText(missing);
  ContinueTaskText->SetText(missing + L10n::GetText("finish.task"));
}

void SpecialEventRunnerSavemeUIController::SetTokenText(int itemId, int count) {
  price_ = {itemId, count};
  ShowGems();
  ReliveCostText->SetText(std::to_string(count));
  if (engine::Sprite* icon = RZItemMgr::GetItemIconById(itemId)) ReliveCostIcon->SetSprite(icon);
}

void SpecialEventRunnerSavemeUIController::OnUpdate() {
  SavemeTime -= engine::Time::Delta();
  if (IsTimeOut()) return;
  SavemeFillAmount->SetFillAmount(SavemeTime / SavemeMaxTime);
  TimeText->SetText(std::to_string(int(std::ceil(SavemeTime))));
}

}  // namespace game
