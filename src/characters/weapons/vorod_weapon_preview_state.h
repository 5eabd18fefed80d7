#pragma once
#include "shell/states/popup_state.h"

namespace game {

class VorodWeaponPreviewUIController;

// A weapon up close, opened from the weapon tab. Its data is the weapon's id.
class VorodWeaponPreviewState : public PopupState<VorodWeaponPreviewUIController> {
 public:
  using PopupState::PopupState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
};

}  // namespace game
