#pragma once
#include "shell/states/base_game_state.h"

namespace game {

class PlayerInfoUIController;

// The player's own page, behind the hub's gear: music and sound, the publisher's documents, his name and the way to
// delete his account.
class PlayerInfoState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  PlayerInfoUIController& Screen() const;
  void OnProfileChanged(const Value&);
};

}  // namespace game
