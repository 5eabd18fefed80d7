#pragma once
#include "shell/states/base_game_state.h"
#include "shell/states/ui_controller.h"

namespace game {

class GameActionButton;

// Asks whether to leave the game.
class ExitState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  engine::Ref<BaseGameState> PreviousState;  // the state below this popup
};

class ExitUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  engine::Ref<GameActionButton> ButtonYes, ButtonClose;
};

}  // namespace game
