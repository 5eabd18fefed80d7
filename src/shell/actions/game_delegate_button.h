/*
 * Answers the pointer protocol of ActionControl with up to three callbacks instead of actions for
 * a state manager. The protocol asks whether a callback is set and whether touches are allowed,
 * then runs it through Call. A later registration replaces the callback before it.
 */
#pragma once
#include "shell/actions/action_control.h"

namespace game {

// A button that calls functions in place of firing actions.
class GameDelegateButton : public AbstractActionButton {
 public:
  using Callback = engine::Delegate<void()>;
  void RegisterDown(Callback callback) { OnButtonDown = std::move(callback); }
  void RegisterCancel(Callback callback) { OnButtonCancel = std::move(callback); }
  void RegisterClick(Callback callback) { OnButtonClick = std::move(callback); }

  Callback OnButtonDown, OnButtonCancel, OnButtonClick;

 protected:
  bool IsDownActionSet() const override { return bool(OnButtonDown); }
  bool IsClickActionSet() const override { return bool(OnButtonClick); }
  bool IsCancelActionSet() const override { return bool(OnButtonCancel); }
  // Callbacks aren't asked for here, so a press on a button with none still gets through and is
  // reported as failed.
  bool CanTriggerPointerDown() const override { return CanTouch(); }
  bool CanTriggerPointerCancel() const override { return CanTouch(); }
  bool CanTriggerPointerClick() const override { return CanTouch(); }
  bool FireActionDown() override { return Call(OnButtonDown); }
  bool FireActionCancel() override { return Call(OnButtonCancel); }
  bool FireActionClick() override { return Call(OnButtonClick); }
  // A release does nothing, as OnButtonClick runs from the click itself.
  bool FireActionUp() override { return false; }

 private:
  // True means that a callback was there and ran, as it has no result of its own.
  static bool Call(const Callback& callback) {
    if (!callback) return false;
    callback();
    return true;
  }
};

}  // namespace game
