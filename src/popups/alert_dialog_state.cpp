#include "popups/alert_dialog_state.h"

#include "engine/interface/text.h"
#include "engine/text/format.h"
#include "foundation/threading/timer_manager.h"
#include "shell/actions/game_action_button.h"
#include "shell/overlays/create_show_msg_manager.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_data_type.h"

namespace game {

CLASS(AlertDialogUIController).MustBind();
STATE_DATA(AlertDialog, AlertDialogInfo);

void AlertDialogState::OnLoad(BaseGameState* previousState, const Value& data) {
  PopupState::OnLoad(previousState, data);
  CurrentInfo = data.Share<AlertDialogInfo>();
  if (!CurrentInfo) return;
  Screen().Init(*CurrentInfo);
  timer = CurrentInfo->Time;
  if (timer <= 0) return;
  Screen().ShowCountdown(timer);
  TimerManager::Instance().DoTimer(1, {this, &AlertDialogState::CountDown}, timer);
}

void AlertDialogState::CountDown(float) { Screen().ShowCountdown(--timer); }

void AlertDialogState::OnAction(GameAction action, const Value&) {
  const bool isBack = action == GameAction::BackButton;
  if (action == GameAction::Cancel || (isBack && CurrentInfo && CurrentInfo->ShowCancelButton)) return Answer(false);
  if (action != GameAction::Confirm && !isBack) return;
  if (timer > 0) return CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, "等待倒计时结束再操作！", 0);
  Answer(true);
}

void AlertDialogState::Answer(bool agreed) {
  const auto info = CurrentInfo;
  if (!info) return;
  GoBack();
  if (info->Method) info->Method(agreed);
}

void AlertDialogState::OnUnload() {
  CurrentInfo = nullptr;
  timer = 0;
  TimerManager::Instance().Remove(TimerManager::PerFire(this, &AlertDialogState::CountDown));
}

void AlertDialogUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_Title", m_Title)("m_Content", m_Content)("m_CancelText", m_CancelText);
  f("m_CancelButton", m_CancelButton)("m_ConfirmButton", m_ConfirmButton);
}

void AlertDialogUIController::Init(const AlertDialogInfo& info) {
  m_Title->SetText(info.Title);
  m_Content->SetText(info.Content);
  m_CancelButton->Node().SetActive(info.ShowCancelButton);
  m_CancelButton->RegisterClick(*gameStateManager, GameAction::Cancel);
  m_ConfirmButton->RegisterClick(*gameStateManager, GameAction::Confirm);
}

void AlertDialogUIController::ShowCountdown(int seconds) {
  m_CancelText->SetText(seconds > 0 ? engine::Format("确定({0})", seconds) : "确定");
}

}  // namespace game
