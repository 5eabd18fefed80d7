#pragma once
#include "shell/states/closable_state.h"
#include "shell/states/ui_controller.h"

namespace game {

class GameActionButton;

class NotEnoughGemsUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  engine::Ref<GameActionButton> ButtonBoxes, ButtonClose, ButtonSkip;
};

// Tells that gems don't suffice. The way to the boxes is up to the state below it.
class NotEnoughGemsState : public ClosableState {
 public:
  using ClosableState::ClosableState;
};

}  // namespace game
