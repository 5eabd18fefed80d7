#pragma once
#include "shell/states/offseted_ui_controller.h"
#include "shell/states/popup_state.h"

namespace sequencing {
class PloverSequence;
}

namespace game {

class GameActionButton;

// Opens and closes with a sequence, whose end calls OnExit.
class EventsUIController : public OffsetedUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void Init();
  void StartExitAnimation();
  void OnExit();
  void ShowBuilder();

 private:
  engine::Ref<GameActionButton> ButtonClose;
  engine::Ref<sequencing::PloverSequence> OpenAndCloseAnimaton;
  bool Inited = false;
};

// A small hub of the special event, from which its current task is run again.
class EventsState : public PopupState<EventsUIController> {
 public:
  using PopupState::PopupState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  void StartRun();
};

}  // namespace game
