#pragma once
// The pointer protocol that all buttons and toggles of screens share. A press, a release, a click and leaving the
// control while it is pressed may each do something; whether that went through decides look and sounds.
#include "engine/interface/button.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/objects/value.h"

namespace game {

template <class Control>  // the engine's Button or Toggle
class ActionControl : public Control {
 public:
  using PointerEvent = engine::PointerEvent;

  void Describe(engine::Fields& f) override {
    Control::Describe(f);
    f("DelayedTouch", DelayedTouch);
  }
  void StartUp() override {
    Control::StartUp();
    AwakeTime = engine::Time::UnscaledSeconds();
  }

  bool DelayedTouch = false;  // no touches during its first moments
  engine::Event<> OnPointerDownSuccess, OnPointerDownFailed, OnPointerUpSuccess, OnPointerUpFailed;
  engine::Value UserActionData;  // goes with its actions

  void OnPointerEnter(PointerEvent&) override {}  // nothing shines under a pointer that only passes
  void OnPointerDown(PointerEvent& event) override {
    Control::OnPointerEnter(event);
    HasExitedButtonWhileDown = PressAccepted = false;
    if (!CanTriggerPointerDown()) return;
    const bool success = PressAccepted = IsDownActionSet() ? FireActionDown() : IsClickActionSet();
    if (success) Control::OnPointerDown(event);
    (success ? OnPointerDownSuccess : OnPointerDownFailed)();
  }
  void OnPointerUp(PointerEvent& event) override {
    Control::OnPointerUp(event);
    if (std::exchange(PressAccepted, false) && TakesRelease()) FireActionUp();
  }
  void OnPointerClick(PointerEvent& event) override {
    if (HasExitedButtonWhileDown || !CanTriggerPointerClick()) return;
    const bool success = FireActionClick();
    if (success) Control::OnPointerClick(event);
    (success ? OnPointerUpSuccess : OnPointerUpFailed)();
    ClearAtOnce();
  }
  void OnPointerExit(PointerEvent& event) override {
    const bool wasPressed = this->Pressed() || (event.pressed == &this->Node() && this->Hovered());
    if (wasPressed) Leave();
    Control::OnPointerExit(event);
    if (wasPressed) ClearAtOnce();
  }
  void OnPointerCancel(PointerEvent& event) override {  // a list took the finger
    Leave();
    Control::OnPointerCancel(event);
    ClearAtOnce();
  }

 protected:
  virtual bool IsDownActionSet() const = 0;
  virtual bool IsClickActionSet() const = 0;
  virtual bool IsCancelActionSet() const = 0;
  virtual bool CanTriggerPointerDown() const = 0;
  virtual bool CanTriggerPointerCancel() const = 0;
  virtual bool CanTriggerPointerClick() const = 0;
  virtual bool FireActionDown() = 0;  // each says whether it went through
  virtual bool FireActionCancel() = 0;
  virtual bool FireActionClick() = 0;
  virtual bool FireActionUp() = 0;
  virtual bool TakesRelease() const { return true; }
  virtual bool DelayTouch() const {
    constexpr double kDelay = 0.3;  // seconds
    return DelayedTouch && engine::Time::UnscaledSeconds() - AwakeTime < kDelay;
  }
  bool CanTouch() const { return this->CanBeUsed() && !DelayTouch(); }

 private:
  void Leave() {
    if (CanTriggerPointerCancel()) FireActionCancel();
    HasExitedButtonWhileDown = true;
    OnPointerUpFailed();
  }
  void ClearAtOnce() {
    this->ClearState();
    if (this->Selected()) engine::EventSystem::Current()->Select(nullptr);
  }
  double AwakeTime = 0;
  bool PressAccepted = false;
  bool HasExitedButtonWhileDown = false;
};

class AbstractActionButton : public ActionControl<engine::Button> {
 public:
  bool ShouldPlaySoundIFPress = true;  // the common sound of buttons, when it has none of its own

 protected:
  bool TakesRelease() const override { return Selected(); }
};

class AbstractActionToggle : public ActionControl<engine::Toggle> {};

}  // namespace game
