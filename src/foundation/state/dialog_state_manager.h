/*
 * Runs the dialogs as a second state machine that shares its flags with the one for game states.
 * OpenDialog asks the open dialog, then the new one, and only then changes the state; closing is a
 * change to null, which BlockStateChange lets through even while another change runs. A dialog can
 * also be marked to go with its game state, whose exit arrives in OnGameStateExit.
 */
#pragma once
// A machine for dialogs over the game states: one is open at most, and it may refuse others.
#include "foundation/io/build_config.h"
#include "foundation/state/game_state_manager.h"

namespace game {

struct IDialogState : IAutoOpenState {
  virtual bool BlockOtherDialogs(IDialogState* other) = 0;
};

// S implements IDialogState.
template <class S, class A>
class DialogStateManager : public StateMachine<S, A> {
  using Base = StateMachine<S, A>;

 public:
  using typename Base::Value;

  engine::Ref<S> PendingDialogClose;  // goes with the game state it belongs to
  Value PendingDialogCloseData;
  engine::Ref<StateManager> gameStateManager;  // the machine below

  virtual bool OnBackPress() = 0;
  std::string Tag() const override { return "DialogStateManager"; }

  virtual bool OpenDialog(S* dialogState, const Value& data = {}) {
    Assert::IsTrue(dialogState != nullptr, "You can't open a null dialog state!");
    if (this->CurrentState && this->CurrentState->BlockOtherDialogs(dialogState)) return false;
    return dialogState->CanOpen() && this->ChangeState(dialogState, data);
  }
  virtual bool CloseCurrentDialogIfPresent(const Value& data = {}) {
    if (!this->CurrentState) return true;
    Assert::IsTrue(this->ChangeState(nullptr, data), "The dialog must always close!");
    return true;
  }
  bool CheckAndCloseCurrentDialogIfPresent(IDialogState* dialog) {
    return dialog && this->CurrentState == dynamic_cast<S*>(dialog) && CloseCurrentDialogIfPresent();
  }
  // Closes nothing yet: it marks the open dialog and keeps the data for OnGameStateExit. With no
  // dialog open the mark is null, and the exit does nothing.
  void CloseDialogOnMainStateExit(const Value& data = {}) {
    PendingDialogClose = this->CurrentState;
    PendingDialogCloseData = data;
  }
  void OnGameStateExit(engine::Object*, const Value&) override {
    if (!PendingDialogClose) return;
    Assert::IsTrue(this->ChangeState(nullptr, PendingDialogCloseData), "PendingDialogClose not closed: {0}",
                   PendingDialogClose->ToText());
    // Reset last, because the message above still reads it.
    PendingDialogClose = nullptr;
  }

  bool FireAction(A action, const Value& data = {}) override {
    // Comes before the check for an open dialog: after an action has closed it, a second one in
    // the same frame gets false and not the error below.
    if (*this->ActionTriggeredInUpdate) return false;
    if (!this->CurrentState && BuildConfig::IsProdOrDevel) {
      throw InvalidOperationError(engine::Format(
          "DialogStateManager action=\"{0}\", previousState=\"{1}\", data=\"{2}\"", engine::NameOf(action),
          this->PreviousState ? this->PreviousState->ToText() : std::string(), data.ToText()));
    }
    return Base::FireAction(action, data);
  }
  void ToNullState() override {}
  void OnUpdate() override {
    if (this->CurrentState) this->CurrentState->OnUpdate();
  }
};

}  // namespace game
