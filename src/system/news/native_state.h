#pragma once
#include "shell/states/base_game_state.h"

namespace game {

// Stands in for a screen that the device side shows over the game, and closes by itself when that hands control back.
class NativeState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnUpdate() override;
  void OnAction(GameAction action, const Value& data) override;
  void SetNextState(BaseGameState* state, const Value& data);  // where it closes to, in place of the state below

  bool CanceledByNative = false;  // the device side said that it closed, rather than the app just resuming

 private:
  void OnResumed(const Value&) { TriggerClose = true; }
  void OnComeback(const Value&) { TriggerClose = CanceledByNative = true; }
  bool Close() { return ChangeState(NextState.Get(), Value(NextData)); }

  bool TriggerClose = false;
  engine::Ref<BaseGameState> NextState;
  Value NextData;
};

}  // namespace game
