#include "runner/hud/give_up_state.h"

#include "audio/game_audio_event_manager.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_entry_data.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

CLASS(GiveUpUIController).MustBind();

void GiveUpState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  const auto* given = data.As<GiveUpData>();
  giveUpData = given ? *given : GiveUpData();
  if (auto& run = gameStateManager->StateOf<RunnerState>().sceneController; run && !giveUpData.IsDebug)
    static_cast<RunnerController&>(*run).Pause();
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  IsMusicMuted = audio.MuteMusic();
  IsSfxMuted = audio.GameMuteSfxLoopable();
  if (!IsMusicMuted) audio.SetMuteMusic(true);
  if (!IsSfxMuted) audio.SetGameMuteSfxLoopable(true);
}

void GiveUpState::OnExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnExit(nextState, data);
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  if (!IsMusicMuted) audio.SetMuteMusic(false);
  if (!IsSfxMuted) audio.SetGameMuteSfxLoopable(false);
}

void GiveUpState::OnAction(GameAction action, const Value& data) {
  if (giveUpData.IsDebug) {
    ChangeState(nullptr);
    return;
  }
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
    case GameAction::Go:
      ChangeState(GameStates::Runner, Value::Of(RunnerEntryData{.AfterGiveUp = true}));
      return;
    case GameAction::Ok:
      Main::Instance().runnerManager->runnerStateData->FinishType = "cancel";
      return gameStateManager->StateOf<RunnerState>().TryToEndGame(false);
    default:
      BaseGameState::OnAction(action, data);
  }
}

void GiveUpUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("ButtonYes", ButtonYes)("ButtonNo", ButtonNo)("ButtonClose", ButtonClose)("ButtonSkip", ButtonSkip);
}

void GiveUpUIController::OnAwake() {
  ButtonYes->RegisterClick(*gameStateManager, GameAction::Ok);
  ButtonNo->RegisterClick(*gameStateManager, GameAction::Go);
  ButtonClose->RegisterClick(*gameStateManager, GameAction::Close);
  ButtonSkip->RegisterClick(*gameStateManager, GameAction::Close);
}

}  // namespace game
