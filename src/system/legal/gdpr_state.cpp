/*
 * Runs the first consent page. Entering it stops the music and picks between the text for a new
 * player and the one for a changed version. Yes and No both start the game, while the links within
 * the texts lead to the privacy policy or to the detailed page.
 */
#include "system/legal/gdpr_state.h"

#include "audio/game_audio_event_manager.h"
#include "engine/interface/text.h"
#include "foundation/text/localization_manager.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_data_type.h"
#include "shell/text/clickable_text.h"
#include "system/legal/gdpr2_state.h"
#include "system/settings/links.h"

namespace game {

CLASS(GDPRUIController).MustBind();
STATE_DATA(GDPR, GdprConsentData);

void GDPRState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  Main::Instance().gameAudioEventManager->SetMusicState(MusicState::None);
  // Without data of this type the defaults apply, so the page shows the initial disclaimer.
  static_cast<GDPRUIController&>(*uiController).OnEnter(data.Or(GdprConsentData()));
}

void GDPRState::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::BackButton:
      // Back is swallowed here, so that it can't be used to get round the question.
      return;
    case GameAction::Yes:
    case GameAction::No:
      return gameStateManager->EnterFirstState();
    case GameAction::PrivacyPolicyPressed:
      return OpenUrl(Links::Get().PrivacyPolicy(), true);
    case GameAction::Open:
      // The true tells the detailed page that it is part of the first start: it then hides its
      // close button, and its Ok starts the game instead of coming back here.
      return void(ChangeState(GameStates::GDPR2, Value::Of(GDPR2Data{true})));
    default:
      BaseGameState::OnAction(action, data);
  }
}

void GDPRUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("ButtonYes", ButtonYes)("ButtonNo", ButtonNo)("ButtonOpen", ButtonOpen)("ButtonUpdateOpen", ButtonUpdateOpen);
  f("ButtonPrivacyPolicy", ButtonPrivacyPolicy)("Description3Default", Description3Default);
}

void GDPRUIController::OnAwake() {
  UIController::OnAwake();
  ButtonYes->RegisterClick(*gameStateManager, GameAction::Yes);
  ButtonNo->RegisterClick(*gameStateManager, GameAction::No);
  // Sets a text with its link colour and ties its click to an action. The texts don't depend on
  // the data, so this is done once on waking, and OnEnter only chooses which of them are seen.
  const auto link = [this](ClickableText& text, const char* key, GameAction action) {
    text.Text->SetText(L10n::GetText(key, kConsentLinkColor));
    text.RegisterClick(*gameStateManager, action);
  };
  link(*ButtonOpen, "GDPR.information_partners", GameAction::Open);
  link(*ButtonUpdateOpen, "GDPR.we_have_added", GameAction::Open);
  link(*ButtonPrivacyPolicy, "GDPR.learn_privacy", GameAction::PrivacyPolicyPressed);
}

// The two links to the detailed page exclude each other: with true the description and ButtonOpen
// are shown, with false only ButtonUpdateOpen. Both send the same action.
void GDPRUIController::OnEnter(const GdprConsentData& data) {
  Description3Default->SetActive(data.ShowInitialDisclaimer);
  ButtonOpen->Node().SetActive(data.ShowInitialDisclaimer);
  ButtonUpdateOpen->Node().SetActive(!data.ShowInitialDisclaimer);
}

}  // namespace game
