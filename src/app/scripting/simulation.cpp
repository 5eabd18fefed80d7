#include "app/scripting/simulation.h"

#include <chrono>
#include <ctime>

#include "app/bot/bot.h"
#include "app/command_line.h"
#include "app/load_ahead.h"
#include "app/player.h"
#include "app/scripting/blocks_met.h"
#include "app/scripting/endless_runs.h"
#include "app/scripting/session.h"
#include "app/scripting/things_met.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/frame_record.h"
#include "engine/drawing/screen.h"
#include "engine/objects/per_root.h"
#include "engine/text/format.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state.h"
#include "runner/core/streaming/universe_data.h"
#include "runner/hud/save_me_state.h"
#include "runner/powers/fever_manager.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

namespace {

engine::PerRoot<Bot> scriptsBot;

double ProcessorSeconds(clockid_t clock = CLOCK_THREAD_CPUTIME_ID) {
  timespec time{};
  clock_gettime(clock, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

void Mix(uint64_t& hash, int64_t value) { hash = (hash ^ uint64_t(value)) * 1099511628211u; }

// What a run comes down to: where the hero is, and what can be done to him.
void Mix(uint64_t& hash, const RunnerController& run) {
  const CharacterPathKinematics& hero = *run.characterPathKinematics;
  const engine::Vec3 place = hero.WorldSpacePosition * 1000.0f;
  for (float along : {place.x, place.y, place.z}) Mix(hash, int64_t(along));
  Mix(hash, run.runnerInputController->IsInputEnabled());
  Mix(hash, hero.GodMode);
}

void MeasureFrame(Session& session, FrameCosts& costs) {
  using Clock = std::chrono::steady_clock;
  const auto start = Clock::now();
  const double processorStart = ProcessorSeconds(CLOCK_PROCESS_CPUTIME_ID);
  session.Frame(Session::kStep);
  engine::Screen::Instance().Finish();
  costs.processorSeconds += ProcessorSeconds(CLOCK_PROCESS_CPUTIME_ID) - processorStart;
  costs.milliseconds.push_back(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
  costs.draws.push_back(double(engine::FrameRecord::Last().draws.size()));
  costs.triangles.push_back(engine::FrameRecord::Last().Triangles());
}

std::string Spread(const char* what, std::vector<double> values) {
  std::sort(values.begin(), values.end());
  return engine::Format("{0}: median {1:0.#}, 99th percentile {2:0.#}, worst {3:0.#}\n", what,
                        values[values.size() / 2], values[values.size() * 99 / 100], values.back());
}

std::string MedianRun(const std::vector<FirstLife>& lives) {
  auto median = [&](int FirstLife::*figure) {
    std::vector<int> values;
    values.reserve(lives.size());
    for (const FirstLife& life : lives) values.push_back(life.*figure);
    std::sort(values.begin(), values.end());
    return values[values.size() / 2];
  };
  return engine::Format("median run, without a save-me: {0} seconds, {1} of them in fever, {2} gold, {3} raccoons\n",
                        median(&FirstLife::seconds), median(&FirstLife::feverSeconds), median(&FirstLife::gold),
                        median(&FirstLife::raccoons));
}

void ChooseWorld(int world) {
  Player::StartRunsIn(world);
  const size_t count = Main::Instance().runnerManager->GetActiveUniverse().AllWorlds.size();
  if (size_t(world) >= count) throw UsageError(engine::Format("--world needs a number from 0 to {0}.", count - 1));
}

}  // namespace

std::string SimulationResult::Report() const {
  std::string lines;
  if (const size_t count = frames.milliseconds.size()) {
    lines = Spread("ms a frame", frames.milliseconds) + Spread("draws", frames.draws) +
            Spread("triangles", frames.triangles) +
            engine::Format("processor time: {0:0.#} ms a frame\n", frames.processorSeconds * 1000 / double(count));
  }
  if (!neverMet.empty()) {
    lines += "never met:";
    for (const std::string& thing : neverMet) lines += " " + thing;
    lines += "\n";
  }
  if (!firstLives.empty()) lines += MedianRun(firstLives);
  if (cutOff > 0) lines += engine::Format("cut off by --seconds before their end: {0}\n", cutOff);
  return lines + blocks +
         engine::Format("{0} runs, {1} steps, {2:0} steps/s, hash {3:x16}\n", runs, steps,
                        seconds > 0 ? double(steps) / seconds : 0, int64_t(hash));
}

void LetBotPlay() {
  if (Player::State() == "Runner") scriptsBot->Play(Player::Run());
}

void LetBotAnswer(bool& maySave) {
  FCGameStateManager& states = *Main::Instance().gameStateManager;
  switch (states.CurrentState->GameState) {
    case GameStates::SaveMe:
    case GameStates::MainMissionSaveMeState:
    case GameStates::SpecialEventRunnerSavemeUIState:
      if (std::exchange(maySave, false))
        states.FireAction(GameAction::SaveMe, ObtainmentType::Purchase);
      else
        states.FireAction(GameAction::Close);
      break;
    case GameStates::AlertCommonReward:  // what the run's boxes held; their chests open by themselves
      states.FireAction(GameAction::Close);
      break;
    default:
      break;
  }
}

void UseFullFeverGauge() {
  if (Main::Instance().feverManager->CanUseFever() && Player::Find("Runner/FeverButton"))
    Main::Instance().gameStateManager->FireAction(GameAction::Fever);
}

SimulationResult Simulate(Session& session, const SimulationOptions& options) {
  SimulationResult result;
  result.hash = 14695981039346656037u;
  EndlessRuns runs(session);
  if (options.world >= 0) ChooseWorld(options.world);
  if (options.quality != Quality::Undefined) Main::Instance().performanceManager->SetDeviceQuality(options.quality);
  engine::Screen::Instance().ShowFrames(options.draw);
  engine::Screen::Instance().RecordFrames(options.draw);
  if (options.draw) {
    LoadAhead ahead;  // a player's game has done that by now
    while (ahead.Continue(1)) {
    }
  }

  FCGameStateManager& states = *Main::Instance().gameStateManager;
  const RunnerStateData& data = *Main::Instance().runnerManager->runnerStateData;
  Bot bot(BotSkill::Human(), options.seed);
  ThingsMet met;
  BlocksMet blocks;
  for (; result.runs < options.runs; ++result.runs) {
    runs.Start();
    blocks.BeginRun();
    bool maySave = true;
    FirstLife life;
    int feverSteps = 0;
    const int64_t first = result.steps, last = first + int64_t(options.seconds) * 60;
    const double start = ProcessorSeconds();  // once a run: asking takes as long as a tenth of a step
    while (Player::State() != "GameOver" && result.steps < last) {
      if (Player::State() != "Runner") {
        LetBotAnswer(maySave);
        ++result.steps;  // so that a screen which he doesn't know ends the run, too
        session.Frame(Session::kStep);
        continue;
      }
      RunnerController& run = static_cast<RunnerController&>(*states.StateOf<RunnerState>().sceneController);
      if (maySave) {
        feverSteps += run.characterPathKinematics->InFever;
        life = {int(result.steps - first) / 60, feverSteps / 60, data.GoldBarsCollectedAndCredited(),
                data.RaccoonsHitCollectedAndCredited()};
      }
      Mix(result.hash, run);
      met.Look(run);
      blocks.Look(run);
      bot.Play(run);
      if (result.steps % 60 == 0) UseFullFeverGauge();
      if (options.draw) {
        MeasureFrame(session, result.frames);
      } else {
        Main::Instance().cameraFollowPlayer->camera->SetEnabled(false);  // nobody looks
        session.Frame(Session::kStep);
      }
      ++result.steps;
    }
    result.seconds += ProcessorSeconds() - start;
    result.cutOff += Player::State() != "GameOver";
    result.firstLives.push_back(life);
    Mix(result.hash, data.Score);
    Mix(result.hash, data.GoldBarsCollectedAndCredited());
    runs.End();
  }
  result.neverMet = met.NeverMet();
  result.blocks = blocks.Report();
  return result;
}

}  // namespace game
