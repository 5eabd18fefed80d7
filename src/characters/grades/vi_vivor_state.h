#pragma once
#include "shell/states/popup_state.h"

namespace game {

class VorodUIController;

// The ninja screen: the hero with his gear, his weapons and his fashion. It opens on the fashion tab unless its data
// is another VorodTab. The hub of this edition doesn't lead here.
class ViVivorState : public PopupState<VorodUIController> {
 public:
  using PopupState::PopupState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnUpdate() override;
  void OnAction(GameAction action, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnUnload() override;
};

}  // namespace game
