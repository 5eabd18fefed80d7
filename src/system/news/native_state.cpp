/*
 * Waits behind a screen of the device and closes once that is gone. The two events only raise a
 * flag, and the next update makes the change of state.
 */
#include "system/news/native_state.h"

#include "foundation/events/common_events.h"
#include "shell/actions/game_action.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"

namespace game {

// Holds for one visit, as OnExit clears it; set it again before the next.
void NativeState::SetNextState(BaseGameState* state, const Value& data) {
  NextState = state;
  NextData = data;
}

void NativeState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  // Cleared on entry rather than on exit, so CanceledByNative can still be read after the state
  // has closed.
  TriggerClose = CanceledByNative = false;
  EventBus& bus = *Main::Instance().eventBus;
  bus.AddListener(CommonEvents::APP_RESUME, {this, &NativeState::OnResumed});
  bus.AddListener(CommonEvents::NATIVE_DIALOG_CANCEL, {this, &NativeState::OnComeback});
}

void NativeState::OnExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnExit(nextState, data);
  SetNextState(nullptr, {});
  EventBus& bus = *Main::Instance().eventBus;
  bus.RemoveListener(CommonEvents::APP_RESUME, {this, &NativeState::OnResumed});
  bus.RemoveListener(CommonEvents::NATIVE_DIALOG_CANCEL, {this, &NativeState::OnComeback});
}

void NativeState::OnUpdate() {
  BaseGameState::OnUpdate();
  if (TriggerClose) TriggerClose = !Close();  // a refused change is tried again in the next frame
}

// Back is swallowed, since it is the device's screen that decides when to close.
void NativeState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::Close)
    Close();
  else if (action != GameAction::BackButton)
    BaseGameState::OnAction(action, data);
}

}  // namespace game
