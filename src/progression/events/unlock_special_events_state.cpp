#include "progression/events/unlock_special_events_state.h"

#include "engine/platform/log.h"
#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/text/localizer.h"

namespace game {

CLASS(UnlockSpecialEventsUIController).MustBind();

void UnlockSpecialEventsState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  if (const int* runs = data.As<int>()) return Screen().Init(*runs);
  engine::LogError("The notice on locked events needs the number of runs");
  GoBack();
}

void UnlockSpecialEventsState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::BackButton || action == GameAction::Close) return GoBack();
  BaseGameState::OnAction(action, data);
}

void UnlockSpecialEventsUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("ButtonClose", ButtonClose)("ButtonOk", ButtonOk)("localizerDis", localizerDis);
}

void UnlockSpecialEventsUIController::OnAwake() {
  ButtonClose->RegisterClick(*gameStateManager, GameAction::Close);
  ButtonOk->RegisterClick(*gameStateManager, GameAction::Close);
}

void UnlockSpecialEventsUIController::Init(int runs) { localizerDis->Localize("events.unlock_earlier", runs); }

}  // namespace game
