#include "runner/hud/game_over_state.h"

#include "engine/format.h"
#include "engine/interface/text.h"
#include "home/hub/home_state.h"
#include "runner/core/runner_entry_data.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state.h"
#include "runner/effects/environment_shader_controller.h"
#include "shell/fc_game_state_manager.h"
#include "shell/game_action_button.h"
#include "shell/main.h"

namespace game {

CLASS(GameOverUIController).MustBind();

void GameOverState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  Main::Instance().environmentShaderController->ApplyDefaultEnvironmentConfig(false);
}

void GameOverState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::Home || action == GameAction::BackButton) {
    ChangeState(gameStateManager->homeState.Get(), Value::Of(HomeStateData(HomeStateScenario::None, false)));
  } else if (action == GameAction::Restart) {
    RunnerEntryData entry;
    entry.Restart = true;
    ChangeState(gameStateManager->runnerState.Get(), Value::Of(entry));
  } else {
    BaseGameState::OnAction(action, data);
  }
}

void GameOverUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("Score", Score)("Coins", Coins)("Distance", Distance)("ButtonHome", ButtonHome)("ButtonRestart", ButtonRestart);
}

void GameOverUIController::OnAwake() {
  UIController::OnAwake();
  const RunnerStateData& run = *Main::Instance().runnerManager->runnerStateData;
  Score->SetText(engine::Format("{0:N0}", run.Score));
  Coins->SetText(engine::Format("{0:N0}", run.GoldBarsCollectedAndCredited()));
  Distance->SetText(engine::Format("{0:N0} 米", int(run.totalDistance)));
  ButtonHome->RegisterClick(*gameStateManager, GameAction::Home);
  ButtonRestart->RegisterClick(*gameStateManager, GameAction::Restart);
}

}  // namespace game
