/*
 * Implements the questions and actions of ActionControl with three slots for a press, a cancel and
 * a click. The Register methods fill the slots; the pointer protocol then asks the CanTrigger
 * methods and calls the FireAction methods, which hand the slot's action and UserActionData to the
 * state manager through FireGameAction. FireActionUp is left to the derived classes. All slots
 * share one manager and one piece of data, so the latest registration decides both.
 */
#pragma once
// What buttons and toggles that fire game actions have in common. Screens bind them when they wake, or content does.
#include "audio/audio_event_object.h"
#include "shell/actions/action_control.h"
#include "shell/actions/game_action.h"
#include "shell/enums.h"

namespace game {

class FCGameStateManager;

// At the game's one manager while a control isn't bound to another.
bool TakesActions(const engine::Ref<FCGameStateManager>& manager);  // no change runs, nothing was fired in this frame
bool FireAction(const engine::Ref<FCGameStateManager>& manager, GameAction action, const engine::Value& data);

// Control has to derive from ActionControl, whose events and UserActionData are used here.
template <class Control>
class GameActionControl : public Control {
 public:
  void Describe(engine::Fields& f) override {
    Control::Describe(f);
    f("AudioEventUp", AudioEventUp)("AudioEventDown", AudioEventDown)("DownGameAction", DownGameAction);
    f("CancelGameAction", CancelGameAction)("ClickGameAction", ClickGameAction);
  }
  // Success and failure share a handler, so a refused press or click sounds like an accepted one.
  // The up sound also follows when the pointer leaves a pressed control, as ActionControl reports
  // that as a failed release.
  void StartUp() override {
    Control::StartUp();
    for (auto* event : {&this->OnPointerUpSuccess, &this->OnPointerUpFailed})
      event->Add(this, &GameActionControl::PlayAudioEventUp);
    for (auto* event : {&this->OnPointerDownSuccess, &this->OnPointerDownFailed})
      event->Add(this, &GameActionControl::PlayAudioEventDown);
  }

  void RegisterDown(FCGameStateManager& manager, GameAction action) { Bind(DownGameAction, manager, action); }
  // The data replaces that of the other slots: after a press registered with A and a click with B,
  // both send B. The overload without data leaves the old data in place.
  void RegisterDown(FCGameStateManager& manager, GameAction action, engine::Value data) {
    Bind(DownGameAction, manager, action);
    this->UserActionData = std::move(data);
  }
  // No manager is passed, so a cancel goes to the one bound by another registration, or else to
  // the current one.
  void RegisterCancel(GameAction action) { CancelGameAction = action; }
  void RegisterCancel(GameAction action, engine::Value data) {
    CancelGameAction = action;
    this->UserActionData = std::move(data);
  }
  void RegisterClick(FCGameStateManager& manager, GameAction action) { Bind(ClickGameAction, manager, action); }
  void RegisterClick(FCGameStateManager& manager, GameAction action, engine::Value data) {
    Bind(ClickGameAction, manager, action);
    this->UserActionData = std::move(data);
  }
  void RegisterUp(FCGameStateManager& manager, GameAction action, engine::Value data) {
    RegisterClick(manager, action, std::move(data));  // a button fires its click at the release
  }
  void UnregisterDown() { DownGameAction = GameAction::None; }
  void UnregisterClick() { ClickGameAction = GameAction::None; }
  // The manager stays bound, and a cancel action that remains is fired with empty data from then
  // on.
  void UnregisterAll() {  // but the cancel action
    UnregisterDown();
    UnregisterClick();
    this->UserActionData = {};
  }

  AudioEventObject AudioEventUp, AudioEventDown;
  GameAction DownGameAction = GameAction::None, CancelGameAction = GameAction::None, ClickGameAction = GameAction::None;
  engine::Ref<FCGameStateManager> gameStateManager;

 protected:
  bool IsDownActionSet() const override { return DownGameAction != GameAction::None; }
  bool IsClickActionSet() const override { return ClickGameAction != GameAction::None; }
  bool IsCancelActionSet() const override { return CancelGameAction != GameAction::None; }
  // A bound click is enough to take a press; ActionControl then counts it as successful without
  // firing anything.
  bool CanTriggerPointerDown() const override { return (IsDownActionSet() || IsClickActionSet()) && CanFire(); }
  bool CanTriggerPointerCancel() const override { return IsCancelActionSet() && CanFire(); }
  bool CanTriggerPointerClick() const override { return IsClickActionSet() && CanFire(); }
  bool FireActionDown() override { return FireGameAction(DownGameAction); }
  bool FireActionCancel() override { return FireGameAction(CancelGameAction); }
  bool FireActionClick() override { return FireGameAction(ClickGameAction); }
  bool DelayTouch() const override { return this->DelayedTouch; }  // never takes a touch then
  // Presses, cancels and clicks all come through here, so one override can catch the three.
  virtual bool FireGameAction(GameAction action) { return FireAction(gameStateManager, action, this->UserActionData); }

 private:
  void Bind(GameAction& slot, FCGameStateManager& manager, GameAction action) {
    gameStateManager = manager;
    slot = action;
  }
  bool CanFire() const { return this->CanTouch() && TakesActions(gameStateManager); }
  void PlayAudioEventDown() {
    if (this->CanBeUsed()) AudioEventDown.Play();
  }
  void PlayAudioEventUp() {
    // Usability is checked now and not again after the wait in PlayUpSound.
    if (this->CanBeUsed()) this->StartRoutine(PlayUpSound());
  }
  engine::Routine PlayUpSound() {  // a frame later: what the tap did is heard first
    co_await engine::NextFrame{};
    AudioEventUp.Play();
  }
};

}  // namespace game
