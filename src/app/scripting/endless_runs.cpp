#include "app/scripting/endless_runs.h"

#include <stdexcept>

#include "app/player.h"
#include "app/scripting/simulation.h"
#include "data/save/login_body.h"
#include "engine/text/format.h"
#include "progression/missions/main_mission_manager.h"
#include "runner/core/runner_state.h"
#include "runner/core/streaming/universe_data.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

EndlessRuns::EndlessRuns(Session& session) : session_(session) {
  Player::FinishGuide();
  WaitFor("Home");
  Record().enterEndlessCount = 100;
  Main::Instance().mainMissionManager->SkipMissions(int(MissionChapterMgr::List()[0].missionGroup.size()));
}

void EndlessRuns::Start() {
  Main::Instance().gameStateManager->FireAction(GameAction::Go);
  WaitFor("Runner");
}

void EndlessRuns::End() {
  FCGameStateManager& states = *Main::Instance().gameStateManager;
  if (Player::State() != "GameOver") states.StateOf<RunnerState>().TryToEndGame(true);
  WaitFor("GameOver");
  Frame();
  states.FireAction(GameAction::Close);
  WaitFor("Home");
  Frame();
}

RunnerController* EndlessRuns::Current() { return Player::State() == "Runner" ? &Player::Run() : nullptr; }

void EndlessRuns::WaitFor(const char* state) {
  for (int i = 0; i < 6000 && Player::State() != state; ++i) {
    if (bool maySave = false; Player::State() == "AlertCommonReward") LetBotAnswer(maySave);
    Frame();
  }
  if (Player::State() != state)
    throw std::runtime_error(engine::Format("{0} doesn't open; {1} is open", state, Player::State()));
}

}  // namespace game
