#pragma once
#include "runner/hud/run_pause_ui_controller.h"
#include "shell/states/popup_state.h"

namespace game {

class GameActionButton;

class ZIZPauseUIController : public RunPauseUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  engine::Ref<GameActionButton> btn_goMain;               // ends the run
  engine::Ref<GameActionButton> btn_goBack, btn_goClose;  // both let it go on
};

// The pause of an endless run.
class ZIZPauseState : public PopupState<ZIZPauseUIController> {
 public:
  using PopupState::PopupState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
};

}  // namespace game
