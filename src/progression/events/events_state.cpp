#include "progression/events/events_state.h"

#include <utility>

#include "engine/platform/log.h"
#include "home/builder/builder_events.h"
#include "home/hub/home_state_data.h"
#include "progression/events/special_events_manager.h"
#include "runner/core/rz_game_manager.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

CLASS(EventsUIController).MustBind();
BIND_MEMBERS(EventsUIController)
    .Call<&EventsUIController::OnExit>("OnExit")
    .Call<&EventsUIController::ShowBuilder>("ShowBuilder");

void EventsState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  Screen().Init();
}

void EventsState::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
      return data.As<bool>() && *data.As<bool>() ? GoBack() : Screen().StartExitAnimation();
    case GameAction::Go:
      return StartRun();
    case GameAction::Buy:
    case GameAction::Claim:
      return;
    default:
      BaseGameState::OnAction(action, data);
  }
}

void EventsState::StartRun() {
  if (!Main::Instance().specialEventsManager->CurrencyGoalState) {
    engine::LogError("The special event has no current task to run");
    return GoBack();
  }
  Main::Instance().RZGameMgr->ChooseRun(RunnerType::None);
  ChangeState(GameStates::Home, Value::Of(HomeStateData(HomeStateScenario::GoDirectlyToRunner, false)));
}

void EventsUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("ButtonClose", ButtonClose)("OpenAndCloseAnimaton", OpenAndCloseAnimaton);
}

void EventsUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  ButtonClose->RegisterClick(*gameStateManager, GameAction::Close);
}

void EventsUIController::Init() {
  if (!std::exchange(Inited, true)) OpenAndCloseAnimaton->Play("Open", false);
}

void EventsUIController::StartExitAnimation() { OpenAndCloseAnimaton->Play("Close", false); }

// Straight to the state: as an action of its own it could meet another one in this frame and be refused.
void EventsUIController::OnExit() { gameStateManager->StateOf(GameStates::Events).OnAction(GameAction::Close, true); }

void EventsUIController::ShowBuilder() { BuilderEvents::Get().OnMakeBuilderVisible(); }

}  // namespace game
