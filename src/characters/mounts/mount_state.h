#pragma once
#include "shell/states/popup_state.h"

namespace game {

class MountUIController;

// The mounts, behind a tab of the tab bar. Buy and WatchVideo take the mount's row of the items.
class MountState : public PopupState<MountUIController> {
 public:
  using PopupState::PopupState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnUpdate() override;
  void OnAction(GameAction action, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnUnload() override;
};

}  // namespace game
