#pragma once
#include "shell/states/popup_state.h"

namespace game {

class GameActionButton;
class Localizer;

class EventsInfoUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  engine::Ref<GameActionButton> ButtonClose, ButtonOK, ButtonSkip;
  engine::Ref<Localizer> DiscLocalizer;
};

// Explains the special events.
class EventsInfoState : public PopupState<EventsInfoUIController> {
 public:
  using PopupState::PopupState;
  void OnAction(GameAction action, const Value& data) override;
};

}  // namespace game
