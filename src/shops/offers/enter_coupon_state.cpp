#include "shops/offers/enter_coupon_state.h"

#include "engine/platform/input.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/text/submit_input_field.h"

namespace game {

CLASS(EnterCouponUIController).MustBind().Needs(engine::Bookmark, "Show", "Hide");
BIND_MEMBERS(EnterCouponUIController)
    .Call<&EnterCouponUIController::ExitTypingTweenFinished>("ExitTypingTweenFinished");

void EnterCouponState::OnEnter(BaseGameState* previousState, const Value& data) {
  PopupState::OnEnter(previousState, data);
  Screen().SetErrorPanel(false);
}

void EnterCouponState::OnUpdate() {
  PopupState::OnUpdate();
  if (engine::Input::KeyHeld(engine::Key::Return) || engine::Input::KeyHeld(engine::Key::KeypadEnter))
    gameStateManager->FireAction(GameAction::Confirm);
}

void EnterCouponState::OnAction(GameAction action, const Value&) {
  if (action == GameAction::Decline) return Screen().SetErrorPanel(false);
  if (action == GameAction::Close || (action == GameAction::BackButton && !Screen().HasInputFieldFocus())) GoBack();
}

void EnterCouponUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("CloseButton", CloseButton)("SkipButton", SkipButton)("OkButton", OkButton)("ConfirmButton", ConfirmButton);
  f("InputField", InputField)("EnterCouponSequence", EnterCouponSequence)("ErrorSequence", ErrorSequence);
  f("KeyboardChangeSequence", KeyboardChangeSequence);
}

void EnterCouponUIController::OnAwake() {
  for (const auto& button : {CloseButton, SkipButton}) button->RegisterClick(*gameStateManager, GameAction::Close);
  OkButton->RegisterClick(*gameStateManager, GameAction::Decline);
  ConfirmButton->RegisterClick(*gameStateManager, GameAction::Confirm);
  InputField->OnEndEdit.Add(this, &EnterCouponUIController::OnEndEdit);
}

void EnterCouponUIController::OnUpdate() {
  InputField->OnUpdate();
  const bool focused = InputField->Focused();
  if (std::exchange(PreviousInputFocusState, focused) != focused) {
    KeyboardChangeSequence->Play(focused ? "Show" : "Hide", false);
    if (focused) hasInputFieldFocus_ = true;
  }
  if (!focused || InputField->GetText() == CurrentlyInputText) return;
  CurrentlyInputText = InputField->GetText();
  for (char& sign : CurrentlyInputText) {
    if (sign >= 'a' && sign <= 'z') sign = char(sign - 'a' + 'A');
  }
  InputField->SetText(CurrentlyInputText);
}

void EnterCouponUIController::OnEndEdit(const std::string&) { InputField->SetText(CurrentlyInputText); }

void EnterCouponUIController::SetErrorPanel(bool show) {
  EnterCouponSequence->Play(show ? "Hide" : "Show", false);
  ErrorSequence->Play(show ? "Show" : "Hide", false);
}

}  // namespace game
