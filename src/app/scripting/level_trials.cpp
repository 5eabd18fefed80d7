#include "app/scripting/level_trials.h"

#include <algorithm>
#include <array>
#include <map>
#include <vector>

#include "app/bot/bot.h"
#include "app/command_line.h"
#include "app/player.h"
#include "app/scripting/endless_runs.h"
#include "app/scripting/simulation.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/platform/input.h"
#include "engine/text/format.h"
#include "progression/levels/game_level_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state.h"
#include "shell/actions/game_action.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

namespace {

constexpr int kMostSteps = 5 * 60 * 60;  // of 1/60 s; no level takes that long

struct Results {
  int won = 0;
  std::array<int, GameLevelManager::kStarsOfLevel> stars{};  // by how many of the winners each was earned
  std::vector<int> seconds, gold, raccoons, hits;            // of the winners
  std::map<std::string, int> lostOn;                         // level blocks
};

// As if he had never won it, so that the stars are this try's own.
void Start(EndlessRuns& runs, GameLevelInfo& level) {
  FCGameStateManager& states = *Main::Instance().gameStateManager;
  level.IsFirst = true;
  level.missionState = 0;
  Levels().SetCurrLevelInfo(level);
  states.ChangeState(&states.StateOf(GameStates::GameLevelEnter));
  runs.Frame();
  states.FireAction(GameAction::Yes);
  runs.WaitFor("Runner");
}

// In a boss's last window each touch pays and each swipe counts: he swipes to and fro, four times a second.
void SwipeAtBoss(int step) {
  constexpr int kPeriod = 15, kDown = 8;
  const engine::Vec2 size(engine::Screen::Instance().Size());
  const engine::Vec2 from(size.x * 0.3f, size.y * 0.5f), to(size.x * 0.7f, size.y * 0.5f);
  if (step % kPeriod == 0) engine::Input::TouchBegins(0, from);
  if (step % kPeriod == kDown / 2) engine::Input::TouchMoves(0, to);
  if (step % kPeriod == kDown) engine::Input::TouchEnds(0, to);
}

// Returns the seconds that it took.
int Play(EndlessRuns& runs, Bot& bot) {
  int step = 0;
  for (; Player::State() != "GameLevelEnd" && step < kMostSteps; ++step) {
    if (RunnerController* run = runs.Current()) {
      bot.Play(*run);
      if (run->characterPathKinematics->BossQTETime) SwipeAtBoss(step);
      if (step % 60 == 0) UseFullFeverGauge();
      Main::Instance().cameraFollowPlayer->camera->SetEnabled(false);  // nobody looks
    } else {
      bool maySave = false;
      LetBotAnswer(maySave);
    }
    runs.Frame();
  }
  return step / 60;
}

void Count(Results& results, const GameLevelInfo& level, int seconds) {
  const RunnerStateData& run = *Main::Instance().runnerManager->runnerStateData;
  if (!Levels().IsVectory) {
    ++results.lostOn[run.CurrentBlockId];
    return;
  }
  ++results.won;
  for (size_t i = 0; i < results.stars.size(); ++i) results.stars[i] += GameLevelManager::HasStar(level, int(i));
  results.seconds.push_back(Levels().currData->levelBoss ? int(Levels().BeatBossTime) : seconds);
  results.gold.push_back(run.GoldBarsCollected);
  results.raccoons.push_back(run.RaccoonsHit);
  results.hits.push_back(run.BeHurtCnt);
}

void End(EndlessRuns& runs) {
  FCGameStateManager& states = *Main::Instance().gameStateManager;
  if (Player::State() != "GameLevelEnd") states.StateOf<RunnerState>().TryToEndGame(false);
  runs.WaitFor("GameLevelEnd");
  runs.Frame();
}

std::string Quarters(const char* what, std::vector<int> values) {
  if (values.empty()) return "";
  std::sort(values.begin(), values.end());
  const size_t last = values.size() - 1;
  return engine::Format("  {0}: {1}, {2}, {3}\n", what, values[last / 4], values[last / 2], values[last * 3 / 4]);
}

}  // namespace

std::string TryLevel(Session& session, const LevelTrialOptions& options) {
  EndlessRuns runs(session);
  GameLevelInfo* level = Levels().GetLevelInfo(options.level);
  if (!level) throw UsageError(engine::Format("--level needs a number from 1 to {0}.", Levels().LevelCount()));
  Bot bot(BotSkill::Human(), options.seed);
  Results results;
  for (int i = 0; i < options.tries; ++i) {
    Start(runs, *level);
    const int seconds = Play(runs, bot);
    End(runs);
    Count(results, *level, seconds);
  }
  std::string report = engine::Format("level {0}: {1} of {2} won; stars {3}, {4}, {5}\n", options.level, results.won,
                                      options.tries, results.stars[0], results.stars[1], results.stars[2]);
  if (results.won > 0) report += "a quarter, a half and three quarters of the winners had no more than\n";
  report += Quarters("seconds", results.seconds) + Quarters("gold", results.gold) +
            Quarters("raccoons", results.raccoons) + Quarters("hits", results.hits);
  for (auto& [block, count] : results.lostOn) report += engine::Format("lost on {0}: {1}\n", block, count);
  return report;
}

}  // namespace game
