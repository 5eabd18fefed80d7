#pragma once
#include "shell/states/base_game_state.h"
#include "shell/states/ui_controller.h"

namespace game {

class GameActionButton;

// Tells that the network failed. Closed while the game loads, it logs in once more; else it just closes.
class RZNetTipState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  engine::Ref<BaseGameState> PreviousState;  // the state below this popup
};

class RZNetTipUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  engine::Ref<GameActionButton> m_CloseBtn;
};

}  // namespace game
