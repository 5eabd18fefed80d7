#pragma once
#include "audio/temporary_mute.h"
#include "shell/states/base_game_state.h"

namespace game {

// Keeps the game silent while the device side shows its wall of other games.
class OrbwallState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  void OnClose(const Value&);
  TemporaryMute mute_;
};

}  // namespace game
