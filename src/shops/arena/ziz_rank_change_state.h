/*
 * A popup with a single close button: the controller binds it in OnAwake, and the state answers
 * the action it sends by going back.
 */
#pragma once
#include "shell/states/popup_state.h"

namespace game {

class GameActionButton;

class ZIZRankChangeUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  engine::Ref<GameActionButton> btn_close;
};

// Tells that the player's rank has changed.
class ZIZRankChangeState : public PopupState<ZIZRankChangeUIController> {
 public:
  using PopupState::PopupState;
  void OnAction(GameAction action, const Value& data) override;
};

}  // namespace game
