/*
 * Runs the screen that asks for a year of birth. On load the state turns the player's country into
 * a default age, which the controller passes to the wheel. Turning the wheel raises its event, and
 * the controller answers with a tick and a fresh check of whether Ok may be pressed. The buttons
 * send their actions to the state, which moves on to the gender gate without handing the year
 * over.
 */
#include "system/legal/age_gate_state.h"

#include <algorithm>

#include "foundation/common/app_plugin.h"
#include "shell/actions/game_action_button.h"
#include "shell/actions/game_delegate_button.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"
#include "system/legal/age_gate_scroll_view_controller.h"
#include "system/settings/links.h"

namespace game {

CLASS(AgeGateUIController).MustBind();

// Austria is tested first, since it has an age of its own and isn't in the list. The codes must
// match exactly, in capitals: "AT" gives 14, "DE" gives 16, and a code that is in neither place,
// such as "US", gives 13.
int AgeGateState::DetermineDefaultAge(std::string_view countryCode) {
  constexpr std::string_view NonAtCountries[] = {"BE", "BG", "HR", "CY", "CZ", "DK", "EE", "FI", "FR", "DE", "GR",
                                                 "HU", "IS", "IE", "IT", "LV", "LI", "LT", "LU", "MT", "NL", "NO",
                                                 "PL", "PT", "RO", "SK", "SI", "ES", "SE", "CH", "GB"};
  if (countryCode == "AT") return 14;
  return std::ranges::count(NonAtCountries, countryCode) ? 16 : 13;
}

// The cast is unchecked, so this state must be paired with an AgeGateUIController.
void AgeGateState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  static_cast<AgeGateUIController&>(*uiController).Init(DetermineDefaultAge(AppPlugin::CountryCode()));
}

void AgeGateState::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::Ok:
      // The wheel still stands on the entry without a year, so Ok does nothing. Back and Close
      // enter below this test and need no year.
      if (static_cast<AgeGateUIController&>(*uiController).GetYear() == AgeGateScrollerData::kNoYear) return;
      [[fallthrough]];
    case GameAction::BackButton:
    case GameAction::Close:
      return void(ChangeState(GameStates::GenderGate));
    case GameAction::PrivacyPolicyPressed:
      return OpenUrl(Links::Get().PrivacyPolicy(), true);
    default:
      BaseGameState::OnAction(action, data);
  }
}

void AgeGateUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("AgeGateScrollViewController", ageGateScrollViewController)("AudioEventYearTick", AudioEventYearTick);
  f("ButtonLeft", ButtonLeft)("ButtonRight", ButtonRight)("ButtonOk", ButtonOk);
  f("ButtonPrivacyPolicy", ButtonPrivacyPolicy);
}

void AgeGateUIController::OnAwake() {
  UIController::OnAwake();
  BindArrow(*ButtonLeft, &AgeGateScrollViewController::SetHoldingScrollLeft);
  BindArrow(*ButtonRight, &AgeGateScrollViewController::SetHoldingScrollRight);
  ButtonOk->RegisterClick(*gameStateManager, GameAction::Ok);
  ButtonPrivacyPolicy->RegisterClick(*gameStateManager, GameAction::PrivacyPolicyPressed);
  ageGateScrollViewController->OnScrollValueChanged.Add(this, &AgeGateUIController::OnYearSelected);
}

// Takes the wheel's setter as a member pointer, so that one body serves both arrows. Click and
// cancel share one release callback: with click alone, a press that ends in a cancel would leave
// the arrow held and the wheel turning.
void AgeGateUIController::BindArrow(GameDelegateButton& arrow, void (AgeGateScrollViewController::*hold)(bool)) {
  AgeGateScrollViewController* wheel = ageGateScrollViewController.Get();
  const GameDelegateButton::Callback release(wheel, [=] { (wheel->*hold)(false); });
  arrow.RegisterDown({wheel, [=] { (wheel->*hold)(true); }});
  arrow.RegisterClick(release);
  arrow.RegisterCancel(release);
}

// Ok is disabled after the wheel is set up, so it ends up disabled even if the wheel reports a
// change during its Init.
void AgeGateUIController::Init(int defaultAge) {
  ageGateScrollViewController->Init(defaultAge);
  ButtonOk->SetInteractable(false);
}

int AgeGateUIController::GetYear() const { return ageGateScrollViewController->GetCurrentYear(); }

// Runs on each change, not just the first: a turn to 2010 enables Ok, and a turn back to the entry
// without a year (-1) disables it again.
void AgeGateUIController::OnYearSelected() {
  AudioEventYearTick.Play();
  ButtonOk->SetInteractable(GetYear() != AgeGateScrollerData::kNoYear);
}

}  // namespace game
