/*
 * Sets up the close button and the footer that the settings pages share, and handles their
 * actions. When the page awakes, its controller passes the state manager to the footer, which
 * registers its links there. A click then comes back to SettingsPageState, which closes the page,
 * opens the address or has the footer switch its text.
 */
#include "system/settings/settings_page.h"

#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "foundation/common/app_plugin.h"
#include "foundation/text/localization_manager.h"
#include "shell/actions/game_action_button.h"
#include "shell/build_store.h"
#include "shell/states/fc_game_state_manager.h"
#include "system/settings/links.h"

namespace game {

CLASS(SettingsFooterController).MustBind();
CLASS(SettingsPageUIController).MustBind();

void SettingsFooterController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("BrightloomButton", BrightloomButton)("OthersButton", OthersButton)("UdidButton", UdidButton)("Text", Text);
}

void SettingsFooterController::Init(FCGameStateManager& states) {
  const Links& links = Links::Get();
  const auto link = [&](GameActionButton& button, const std::string& address) {
    // An empty address hides the button. Otherwise the address travels as the data of the click,
    // and OnAction opens it from there.
    button.Node().SetActive(!address.empty());
    button.RegisterClick(states, GameAction::OpenUrl, address);
  };
  // Without pages of our own the site's button is hidden, and the licences come from the Gameloft
  // record, in China builds as well.
  const bool hasOwnPages = BuildStore::Group != StoreGroup::China && BuildStore::Group != StoreGroup::Gameloft;
  link(*BrightloomButton, hasOwnPages ? links.Site : "");
  link(*OthersButton, hasOwnPages ? links.Licences : links.Gameloft.Licences);
  UdidButton->RegisterClick(states, GameAction::Udid);
  Text->SetText(GetAppNameAndVersion());
}

std::string SettingsFooterController::GetAppNameAndVersion() {
  // Put together at each call, so the name is in the language that is current then.
  return L10n::GetText("settings.app_name_long") + " " + AppPlugin::AppVersion();
}

void SettingsFooterController::ToggleUdid() {
  isUdidDisplayed = !isUdidDisplayed;
  // The id is read at the moment of switching. SetUdid alone doesn't change the text: an id set
  // while the old one is on display appears after two more switches.
  Text->SetText(isUdidDisplayed ? Udid : GetAppNameAndVersion());
}

void SettingsPageUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("FooterController", FooterController)("CloseButton", CloseButton);
}

void SettingsPageUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  CloseButton->RegisterClick(*gameStateManager, GameAction::Close);
  FooterController->Init(*gameStateManager);
}

void SettingsPageState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::BackButton || action == GameAction::Close)
    ChangeState(nullptr);
  else if (action == GameAction::OpenUrl)
    OpenUrl(data.ToText());
  else if (action == GameAction::Udid)
    static_cast<SettingsPageUIController&>(*uiController).FooterController->ToggleUdid();
  else
    BaseGameState::OnAction(action, data);
}

}  // namespace game
