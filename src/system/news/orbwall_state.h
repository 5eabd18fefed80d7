#pragma once
#include "audio/temporary_mute.h"
#include "shell/states/closable_state.h"

namespace game {

// Keeps the game silent while the device side shows its wall of other games.
class OrbwallState : public ClosableState {
 public:
  using ClosableState::ClosableState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;

 private:
  void OnClose(const Value&);
  TemporaryMute mute_;
};

}  // namespace game
