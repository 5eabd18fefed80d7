#pragma once
#include "shell/states/popup_state.h"

namespace game {

class GameActionButton;
class Localizer;

class UnlockSpecialEventsUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void Init(int runs);

 private:
  engine::Ref<GameActionButton> ButtonClose, ButtonOk;
  engine::Ref<Localizer> localizerDis;
};

// Tells how many runs are left until the special events open; that number is its data.
class UnlockSpecialEventsState : public PopupState<UnlockSpecialEventsUIController> {
 public:
  using PopupState::PopupState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
};

}  // namespace game
