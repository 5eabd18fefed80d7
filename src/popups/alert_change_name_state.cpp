#include "popups/alert_change_name_state.h"

#include "engine/interface/input_field.h"
#include "engine/interface/text.h"
#include "popups/alert_state.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/overlays/create_show_msg_manager.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/text/filter_help.h"
#include "system/account/rz_player_info_mgr.h"

namespace game {

CLASS(AlertChangeNameUIController).MustBind();

namespace {
void Toast(std::string_view text) { CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, text, 0); }
}  // namespace

void AlertChangeNameState::OnEnter(BaseGameState* previousState, const Value& data) {
  PopupState::OnEnter(previousState, data);
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::NameChange);
}

void AlertChangeNameState::OnExit(BaseGameState* nextState, const Value& data) {
  PopupState::OnExit(nextState, data);
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None);
}

void AlertChangeNameState::OnAction(GameAction action, const Value&) {
  if (action == GameAction::PlayerNameChangeCancel || action == GameAction::BackButton) GoBack();
  if (action == GameAction::PlayerNameChangeOk && TryRename(Screen().TypedName())) GoBack();
}

bool AlertChangeNameState::TryRename(const std::string& name) {
  if (name.empty()) {
    Toast("名字不能为空");
    return false;
  }
  if (const std::string_view refusal = FilterHelp::RefusalOf(name); !refusal.empty()) {
    Toast(refusal);
    Screen().ClearName();
    return false;
  }
  if (!Main::Instance().rzPlayerInfoMgr->TryBuyName(name)) {
    gameStateManager->StateOf<AlertState>().ShowNotEnoughDiamonds();
    return false;
  }
  Toast("改名成功");
  return true;
}

void AlertChangeNameUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_BtnCancel", m_BtnCancel)("m_BtnOk", m_BtnOk)("m_InputField", m_InputField)("m_NeedPrice", m_NeedPrice);
  f("m_FreeLabel", m_FreeLabel)("m_NeedPriceLabel", m_NeedPriceLabel);
}

void AlertChangeNameUIController::OnAwake() {
  UIController::OnAwake();
  m_BtnCancel->RegisterClick(*gameStateManager, GameAction::PlayerNameChangeCancel);
  m_BtnOk->RegisterClick(*gameStateManager, GameAction::PlayerNameChangeOk);
  const int price = Main::Instance().rzPlayerInfoMgr->GetRenamePrice();
  m_FreeLabel->SetActive(price == 0);
  m_NeedPrice->SetActive(price != 0);
  m_NeedPriceLabel->SetText("X" + std::to_string(price));
}

const std::string& AlertChangeNameUIController::TypedName() const { return m_InputField->GetText(); }
void AlertChangeNameUIController::ClearName() { m_InputField->SetText(""); }

}  // namespace game
