#pragma once
#include <optional>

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
  static std::optional<GameStates> ScreenOf(GameAction action);  // where a button of the hub leads

 private:
  void GameActionGo();
};

}  // namespace game
