/*
 * Fills the list of legal documents and acts on its rows. Entering the state rebuilds the list,
 * with one cell for each document that has something to open. A pressed row comes back as an
 * action carrying its cell, whose type decides between a web page and another state.
 */
#include "system/legal/legal_terms_state.h"

#include "shell/actions/game_action.h"
#include "shell/lists/scroll_view_controller.h"
#include "shell/states/game_states.h"
#include "system/settings/links.h"
#include "system/settings/settings_cells.h"

namespace game {

CLASS(LegalTermsUIController);

void LegalTermsState::OnEnter(BaseGameState* previousState, const Value& data) {
  SettingsPageState::OnEnter(previousState, data);
  // The two false values leave out the rows for child safety and ePrivacy, though a press on
  // either would be handled below.
  static_cast<LegalTermsUIController&>(*uiController).ReloadScrollView(false, false, CountryCode);
}

void LegalTermsState::OnAction(GameAction action, const Value& data) {
  // Null when the data isn't a settings cell; a ButtonSetting without one goes on to the base
  // class.
  const auto* cell = data.As<SettingsButtonCellData>();
  if (action == GameAction::ButtonSetting && cell)
    HandleButtonPressed(*cell);
  else if (action == GameAction::CountrySelect)
    ChangeState(GameStates::CountryOverride, CountryCode);
  else
    SettingsPageState::OnAction(action, data);
}

void LegalTermsState::HandleButtonPressed(const SettingsButtonCellData& cell) {
  const Links& links = Links::Get();
  switch (cell.SettingsType) {
    case SettingsCellType::Contact:
      return OpenUrl(links.SupportPage());
    case SettingsCellType::Eula:
      return OpenUrl(links.EulaPage());
    case SettingsCellType::PrivacyPolicy:
      return OpenUrl(links.PrivacyPolicy());
    case SettingsCellType::ChildSafe:
      return void(ChangeState(GameStates::ChildSafe));
    case SettingsCellType::ePrivacy:
      return void(ChangeState(GameStates::PrivacyPolicy));
    // A cell of another type is dropped quietly and doesn't reach the base class.
    default:
      return;
  }
}

void LegalTermsUIController::Describe(engine::Fields& f) {
  SettingsPageUIController::Describe(f);
  f("ScrollView", ScrollView);
}

// For the China group the list is fixed at two rows, and the flags, the links and the country play
// no part. Elsewhere a document gets a row only if its link isn't empty. With just the EULA link
// set, both flags false and the country "DE", the list is the EULA followed by the country.
void LegalTermsUIController::ReloadScrollView(bool showChildSafe, bool showEPrivacy, const std::string& countryCode,
                                              StoreGroup group) {
  const auto add = [this](SettingsCellType type, const char* key) {
    ScrollView->Add(std::make_shared<SettingsButtonCellData>(type, key));
  };
  // The list is filled anew on each entry, so without this the rows would pile up.
  ScrollView->Clear();
  if (group == StoreGroup::China) {
    add(SettingsCellType::Eula, "eula");
    add(SettingsCellType::PrivacyPolicy, "privacy_policy");
  } else {
    const Links& links = Links::Get();
    if (!links.EulaPage().empty()) add(SettingsCellType::Eula, "settings.eula");
    if (!links.PrivacyPolicy().empty()) add(SettingsCellType::PrivacyPolicy, "settings.privacy_policy");
    if (showChildSafe) add(SettingsCellType::ChildSafe, "settings.child_safe");
    if (showEPrivacy) add(SettingsCellType::ePrivacy, "settings.eprivacy");
    if (!links.SupportPage().empty()) add(SettingsCellType::Contact, "settings.contact");
    if (!countryCode.empty())
      ScrollView->Add(std::make_shared<CountryPreviewCellData>("settings.country_select", countryCode));
  }
  // Called once, after the last row has been added, so that the view is refreshed with the full
  // list.
  ScrollView->RefreshView();
}

}  // namespace game
