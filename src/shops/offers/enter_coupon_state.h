#pragma once
#include <string>

#include "shell/states/popup_state.h"

namespace game {

class GameActionButton;
class SubmitInputField;

class EnterCouponUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnUpdate() override;
  void SetErrorPanel(bool show);
  bool HasInputFieldFocus() const { return hasInputFieldFocus_; }  // also while it still slides back from the keyboard
  void ExitTypingTweenFinished() { hasInputFieldFocus_ = false; }  // called by its sequence

 private:
  void OnEndEdit(const std::string&);

  engine::Ref<GameActionButton> CloseButton, SkipButton, OkButton, ConfirmButton;
  engine::Ref<SubmitInputField> InputField;
  engine::Ref<sequencing::PloverSequence> EnterCouponSequence, ErrorSequence, KeyboardChangeSequence;
  std::string CurrentlyInputText;  // in capitals
  bool PreviousInputFocusState = false;
  bool hasInputFieldFocus_ = false;
};

// Takes a coupon's code. There is no service that could redeem one, so confirming it does nothing.
class EnterCouponState : public PopupState<EnterCouponUIController> {
 public:
  using PopupState::PopupState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnUpdate() override;
  void OnAction(GameAction action, const Value& data) override;
};

}  // namespace game
