/*
 * Leads the player through two pages before the account request goes out. The state receives the
 * button presses as actions, remembers the page in IsOpenAffirm and has the controller swap title
 * and text. The controller registers both buttons and prepares each body text for display. InitUI
 * has to run on entry, since it also puts back the first page.
 */
#include "system/account/player_delete_data_state.h"

#include "engine/interface/text.h"
#include "engine/interface/ui_rect.h"
#include "foundation/text/localization_manager.h"
#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"
#include "system/account/account_data.h"
#include "system/settings/links.h"

namespace game {

CLASS(PlayerDeleteDataUIController).MustBind();

void PlayerDeleteDataState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  static_cast<PlayerDeleteDataUIController&>(*uiController).InitUI();
  IsOpenAffirm = false;
  haste_.Start();
}

// A Confirm that comes before haste_ is over is dropped and does not reach the base class either.
// Leaving is possible at once.
void PlayerDeleteDataState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::BackButton || action == GameAction::Cancel)
    ChangeState(nullptr);
  else if (action != GameAction::Confirm)
    BaseGameState::OnAction(action, data);
  else if (haste_.IsOver())
    Confirm();
}

// std::exchange returns the old flag while setting it: false on the first press, so the page turns
// and the wait starts again; true on the second, so AccountData::Cancel is called. Without the new
// wait a double tap could run through both pages.
void PlayerDeleteDataState::Confirm() {
  if (std::exchange(IsOpenAffirm, true)) return AccountData::Cancel();
  haste_.Start();
  static_cast<PlayerDeleteDataUIController&>(*uiController).SetAffirmPage();
}

void PlayerDeleteDataUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("ConfirmButton", ConfirmButton)("CloseButton", CloseButton)("TitleText", TitleText)("ContentText", ContentText);
}

void PlayerDeleteDataUIController::InitUI() {
  ConfirmButton->RegisterClick(*gameStateManager, GameAction::Confirm);
  CloseButton->RegisterClick(*gameStateManager, GameAction::Cancel);
  SetFirstPage();
}

void PlayerDeleteDataUIController::SetFirstPage() { SetPage("delete.first_title", L10n::GetText("delete.first")); }

void PlayerDeleteDataUIController::SetAffirmPage() {
  const Links& links = Links::Get();
  std::string body = L10n::GetText("delete.affirm") + "\n";
  // The contact line names both ways to reach support, so it is left out when either is empty.
  if (!links.SupportEmail.empty() && !links.SupportPhone.empty())
    body += L10n::GetText("delete.affirm_contact", links.SupportEmail, links.SupportPhone) + "\n";
  SetPage("delete.affirm_title", body + L10n::GetText("delete.affirm_end"));
}

void PlayerDeleteDataUIController::SetPage(const char* titleKey, const std::string& body) {
  TitleText->SetText(L10n::GetText(titleKey));
  ContentText->SetText(TransformString(body));
  ContentText->Area().SetAnchoredPosition({0, 0});
}

// A backslash followed by n takes two characters in the text and becomes one line break; the extra
// ++i skips the n. A lone backslash at the very end is copied, as substr then yields just one
// character.
std::string PlayerDeleteDataUIController::TransformString(std::string_view text) {
  std::string shown;
  for (size_t i = 0; i < text.size(); ++i) {
    if (text[i] == '\t') {
      shown += "\u00A0\u00A0\u00A0";  // ordinary spaces would vanish at the start of a line
    } else if (text.substr(i, 2) == "\\n") {
      shown += '\n';
      ++i;
    } else {
      shown += text[i];
    }
  }
  return shown;
}

}  // namespace game
