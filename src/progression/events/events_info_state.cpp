#include "progression/events/events_info_state.h"

#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/text/localizer.h"

namespace game {

CLASS(EventsInfoUIController).MustBind();

void EventsInfoState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::BackButton || action == GameAction::Close || action == GameAction::Ok) return GoBack();
  BaseGameState::OnAction(action, data);
}

void EventsInfoUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("ButtonClose", ButtonClose)("ButtonOK", ButtonOK)("ButtonSkip", ButtonSkip)("DiscLocalizer", DiscLocalizer);
}

void EventsInfoUIController::OnAwake() {
  ButtonClose->RegisterClick(*gameStateManager, GameAction::Close);
  ButtonSkip->RegisterClick(*gameStateManager, GameAction::Close);
  ButtonOK->RegisterClick(*gameStateManager, GameAction::Ok);
  DiscLocalizer->Localize("events.unlock");
}

}  // namespace game
