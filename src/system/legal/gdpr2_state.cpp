/*
 * Runs the detailed consent page, which either belongs to the first start or was opened from the
 * settings. The state reads which one from its data on load, and that flag then decides what the
 * controller shows and where Ok and Close lead. Buttons only send actions; the state carries them
 * out, passing the two select actions on to the list of providers. A provider's own tick is the
 * exception, as its cell flips that itself.
 */
#include "system/legal/gdpr2_state.h"

#include "engine/interface/text.h"
#include "foundation/text/localization_manager.h"
#include "shell/actions/game_action_button.h"
#include "shell/lists/cells.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_data_type.h"
#include "shell/text/clickable_text.h"
#include "system/legal/gdpr_state.h"
#include "system/settings/links.h"

namespace game {

CLASS(GDPRProviderController).MustBind();
CLASS(GDPRProvidersController).MustBind();
CLASS(GDPR2UIController).MustBind();
STATE_DATA(GDPR2, GDPR2Data);

void GDPR2State::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  // With data of another type, or none, the flag keeps the value it had, which is false until a
  // load sets it.
  if (const auto* given = data.As<GDPR2Data>()) EnterFirstState = given->EnterFirstState;
  static_cast<GDPR2UIController&>(*uiController).Init(!EnterFirstState);
}

void GDPR2State::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
      // During the first start, Back and Close are swallowed, so Ok is the way on. From the
      // settings, the null state leads back to the screen below.
      if (!EnterFirstState) ChangeState(nullptr);
      return;
    case GameAction::Ok:
      // The method of the manager shares its name with the flag. The cast to void gives both
      // branches the same type, which the conditional needs.
      return EnterFirstState ? gameStateManager->EnterFirstState() : void(ChangeState(nullptr));
    case GameAction::PrivacyPolicyPressed:
      return OpenUrl(Links::Get().PrivacyPolicy(), true);
    // The cell has already changed its tick through OnClick, so nothing is left to do, and the
    // base class doesn't get to see the action.
    case GameAction::ToggleSetting:
      return;
    case GameAction::SelectAll:
    case GameAction::DeselectAll:
      return static_cast<GDPR2UIController&>(*uiController)
          .ProvidersController->ToggleAllProviders(action == GameAction::SelectAll);
    default:
      BaseGameState::OnAction(action, data);
  }
}

void GDPRProviderController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("ProviderText", ProviderText)("CheckmarkImage", CheckmarkImage)("Button", Button);
}

// The click does two things: it sends ToggleSetting to the states and flips the tick here. A
// second call would add the flip again, and two flips cancel out, so call it once for a cell.
void GDPRProviderController::Init(FCGameStateManager& states) {
  Button->RegisterClick(states, GameAction::ToggleSetting);
  Button->OnClick.Add(this, &GDPRProviderController::ToggleCheck);
}

// Flag and image change together here, so that Checked() agrees with what the player sees.
void GDPRProviderController::SetChecked(bool checked) {
  checked_ = checked;
  CheckmarkImage->SetActive(checked);
}

void GDPRProvidersController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("GridLayout", GridLayout)("AdProviderPrefab", AdProviderPrefab);
}

// The cell is set up and listed before it is returned, so ToggleAllProviders reaches it from then
// on. The caller still has to fill in its text.
GDPRProviderController& GDPRProvidersController::GenerateNewProvider(FCGameStateManager& states) {
  auto& cell = AddCell<GDPRProviderController>(*GridLayout, *AdProviderPrefab);
  cell.Init(states);
  CellList.push_back(cell);
  return cell;
}

// Sets the ticks rather than flipping them: with true, one on and one off become both on. An empty
// list is left as it is.
void GDPRProvidersController::ToggleAllProviders(bool checked) {
  for (auto& cell : CellList) cell->SetChecked(checked);
}

void GDPR2UIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("ProvidersController", ProvidersController)("ButtonSelectAll", ButtonSelectAll);
  f("ButtonDeselectAll", ButtonDeselectAll)("ButtonSubmit", ButtonSubmit)("ButtonPrivacyPolicy", ButtonPrivacyPolicy);
  f("ButtonClose", ButtonClose)("NormalDescriptionButton", NormalDescriptionButton);
  f("SettingsDescriptionButton", SettingsDescriptionButton);
}

void GDPR2UIController::OnAwake() {
  OffsetedUIController::OnAwake();
  ButtonSelectAll->RegisterClick(*gameStateManager, GameAction::SelectAll);
  ButtonDeselectAll->RegisterClick(*gameStateManager, GameAction::DeselectAll);
  ButtonSubmit->RegisterClick(*gameStateManager, GameAction::Ok);
  ButtonPrivacyPolicy->RegisterClick(*gameStateManager, GameAction::PrivacyPolicyPressed);
  ButtonClose->RegisterClick(*gameStateManager, GameAction::Close);
}

// Shows one of the two descriptions and hides the other; the close button appears only when the
// page comes from the settings. Only the description on show gets its text and its click.
void GDPR2UIController::Init(bool fromSettings) {
  ButtonClose->Node().SetActive(fromSettings);
  NormalDescriptionButton->Node().SetActive(!fromSettings);
  SettingsDescriptionButton->Node().SetActive(fromSettings);
  ClickableText& shown = fromSettings ? *SettingsDescriptionButton : *NormalDescriptionButton;
  const char* key = fromSettings ? "gdpr2.preferences_description_setttings" : "gdpr2.preferences_description";
  shown.Text->SetText(L10n::GetText(key, kConsentLinkColor));
  shown.RegisterClick(*gameStateManager, GameAction::PrivacyPolicyPressed);
}

}  // namespace game
