/*
 * Lists the countries by their translated names, with one of them marked and scrolled to the
 * centre. The code to mark arrives as the state's data and goes to the controller, which makes one
 * row for each authored code. Picking a row opens the legal terms without handing the code on.
 */
#include "system/settings/country_override_state.h"

#include <algorithm>

#include "foundation/text/localization_manager.h"
#include "shell/actions/game_action_button.h"
#include "shell/lists/scroll_view_controller.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"
#include "system/settings/settings_cells.h"

namespace game {

CLASS(CountryOverrideUIController).MustBind();

void CountryOverrideState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  static_cast<CountryOverrideUIController&>(*uiController).SetData(data.Or(std::string()));
}

void CountryOverrideState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::BackButton || action == GameAction::Close)
    ChangeState(nullptr);
  else if (action == GameAction::OpenUrl)
    OpenUrl(data.ToText());
  else if (action == GameAction::CountrySelected)
    ChangeState(GameStates::LegalTerms);
  else
    BaseGameState::OnAction(action, data);
}

void CountryOverrideUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("ScrollView", ScrollView)("CloseButton", CloseButton)("Countries", Countries);
}

void CountryOverrideUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  CloseButton->RegisterClick(*gameStateManager, GameAction::Close);
}

void CountryOverrideUIController::SetData(const std::string& selectedCode) {
  std::vector<std::pair<std::string, std::string>> byName;
  // The name stands first in the pair, so the sort goes by the name in the current language, and
  // the code only decides between equal names.
  for (const std::string& code : Countries) byName.emplace_back(L10n::GetText(CountryCellData::CountryKey(code)), code);
  std::ranges::sort(byName);

  ScrollView->Clear();
  int selected = 0;
  for (const auto& [name, code] : byName) {
    // Taken before Add, the count is the index that the new row will get: with two rows present,
    // the third has index 2. If no code matches, the index stays 0 and the list centres on its
    // first row.
    if (code == selectedCode) selected = ScrollView->Count();
    ScrollView->Add(std::make_shared<CountryCellData>(code, code == selectedCode));
  }
  ScrollView->CenterOnCell(selected);
  ScrollView->RefreshView();
}

}  // namespace game
