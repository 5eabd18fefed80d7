#pragma once
#include "home/hub/home_state_data.h"
#include "shell/states/base_game_state.h"

namespace game {

// The hub: from here runs start and every feature is reached.
class HomeState : public BaseGameState {
 public:
  explicit HomeState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Home) {}

  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  bool CanLoadGrid() const override { return true; }
  BaseGameState* ScreenOf(GameAction action) const;  // where a button of the hub leads; null for other actions

 private:
  void GameActionGo();
};

}  // namespace game
