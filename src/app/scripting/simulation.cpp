#include "app/scripting/simulation.h"

#include <chrono>
#include <ctime>

#include "app/command_line.h"
#include "app/player.h"
#include "app/scripting/session.h"
#include "data/save/net_mgr.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/frame_record.h"
#include "engine/drawing/screen.h"
#include "engine/text/format.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/missions/token_pickups.h"
#include "runner/boss/boss_drops.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/boss/boss_obstacle.h"
#include "runner/boss/boss_triggers.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state.h"
#include "runner/core/streaming/road_behaviour.h"
#include "runner/core/streaming/universe_data.h"
#include "runner/hud/save_me_state.h"
#include "runner/track/obstacles/moving_obstacle.h"
#include "runner/track/pickups/pickup.h"
#include "runner/track/raccoons/raccoon_obstacle.h"
#include "runner/track/triggers/kite_trigger.h"
#include "runner/track/triggers/side_run_trigger.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

namespace {

constexpr double kStep = 1 / 60.0;

// Looks ahead, jumps, slides and dodges, runs into raccoons, and at a boss collects weapons and parries. It overlooks
// one obstacle in two hundred, so that its runs end.
class Bot {
 public:
  Bot(RunnerController& run, bool eager) : run_(run), hero_(*run.characterPathKinematics), eager_(eager) {}

  void Play() {
    if (hero_.GameOver || hero_.ChangingLane) return;
    const float speed = hero_.CurrentSpeed;
    if (run_.bossFightController->InFinale()) return;  // a player's swipes wouldn't count either
    if (hero_.BossQTETime) return Parry();
    const Way here = WayOn(hero_.CurrentLane);
    const int lane = PrizeLane().value_or(here.wall < speed * 2 ? BestLane() : hero_.CurrentLane);
    if (lane != hero_.CurrentLane)
      return hero_.QueueMoveAction(lane < hero_.CurrentLane ? MoveActions::Left : MoveActions::Right, false);
    if (here.slide && here.next < speed * 0.22f && !hero_.IsDucking) hero_.QueueMoveAction(MoveActions::Down, false);
    if (here.jump && here.next < speed * 0.25f) hero_.QueueMoveAction(MoveActions::Up, false);
  }

 private:
  struct Way {
    float next = 1000, wall = 1000;  // how far ahead the next obstacle is, and the next that he must go round
    bool slide = false, jump = false;
  };

  void Parry() const {
    for (auto& placed : run_.NearObstacles)
      if (const auto* roller = dynamic_cast<const BossObstacleQTE*>(placed.Get()); roller && roller->Waits())
        return run_.runnerInputController->SwipeIndex(int(roller->TargetDirection));
  }

  bool Wants(const PlaceableObject& object) const {
    if (const auto* token = dynamic_cast<const TokenPickup*>(&object)) return token->CurTokenInfo != nullptr;
    if (const auto* pickup = dynamic_cast<const Pickup*>(&object)) return pickup->Boost != BoostType::Coin;
    return eager_ && !object.Cleared &&
           (dynamic_cast<const RaccoonObstacle*>(&object) || dynamic_cast<const KiteTrigger*>(&object));
  }

  // That of the next thing that he wants, once nothing is in the way to it.
  std::optional<int> PrizeLane() const {
    if (!eager_ && !run_.bossFightController->CanShoot()) return std::nullopt;
    const CollidableObject* prize = nullptr;
    float nearest = hero_.CurrentSpeed * 2;
    for (auto* list : {&run_.NearObstacles, &run_.LowFarAwayObjects}) {
      for (auto& placed : *list) {
        const float distance = placed->Node().Position().z - hero_.WorldSpacePosition.z;
        if (distance < 0 || distance >= nearest || !Wants(*placed)) continue;
        prize = static_cast<const CollidableObject*>(placed.Get());
        nearest = distance;
      }
    }
    if (!prize) return std::nullopt;
    const int lane = prize->GetObstacleLane();
    const int next = hero_.CurrentLane + std::clamp(lane - hero_.CurrentLane, -1, 1);
    const bool canStep = next == hero_.CurrentLane || WayOn(next).next > hero_.CurrentSpeed * 0.3f;
    return canStep && WayOn(lane).wall > nearest ? std::optional(lane) : std::nullopt;
  }

  // The nearest of those on which he gets furthest, if nothing stands beside him on the way there.
  int BestLane() const {
    int best = hero_.CurrentLane;
    float furthest = WayOn(best).wall;
    for (int side : {-1, 1}) {
      for (int lane = hero_.CurrentLane + side; lane >= 0 && lane <= 2; lane += side) {
        const Way way = WayOn(lane);
        if (way.next < hero_.CurrentSpeed * 0.3f) break;
        if (way.wall > furthest) {
          furthest = way.wall;
          best = lane;
        }
      }
    }
    return best;
  }

  Way WayOn(int lane) const {
    Way way;
    const float x = float(lane - 1) * RoadBehaviour::LaneWidth;
    for (auto* list : {&run_.NearObstacles, &run_.LowFarAwayObjects}) {
      for (auto& placed : *list) {
        if (!placed->Class().IsA(engine::ClassOf<CollidableObject>())) continue;
        auto& object = static_cast<const CollidableObject&>(*placed);
        const engine::Vec3 place = object.Node().Position();
        float distance = place.z - hero_.WorldSpacePosition.z;
        if (const auto* group = dynamic_cast<const MovingObstacle*>(object.ParentPlaceable.Get()))
          distance *= hero_.CurrentSpeed / (hero_.CurrentSpeed + group->MoveSpeed());  // as far as he runs until then
        if (dynamic_cast<const BossObstacleQTE*>(&object)) continue;                   // it is parried
        const CollidableTypes type = object.CollidableType;
        if (type == CollidableTypes::Rooftop) {  // behind its edge is a gap
          const float edge = distance + object.ObstacleSize.z;
          if (hero_.RooftopHeight > 0 && edge > 0 && edge < way.next) {
            way.next = edge;
            way.slide = false;
            way.jump = true;
          }
          continue;
        }
        const bool solid = !object.Colliders.empty() && !object.Class().IsA(engine::ClassOf<SideRunTrigger>()) &&
                           type != CollidableTypes::Raccoon && type != CollidableTypes::Trigger &&
                           type != CollidableTypes::Portal && type != CollidableTypes::AudioTrigger &&
                           type != CollidableTypes::Ramp;
        const bool underFire = dynamic_cast<const ShootProjectileTrigger*>(&object) ||
                               dynamic_cast<const BossSpecialAttackTrigger*>(&object);
        if (!(solid || underFire) || object.Cleared || object.Id() % 200 == 0 || distance + object.ObstacleSize.z < 0)
          continue;
        if (std::abs(place.x - x) > 0.6f) continue;
        const bool slide = type == CollidableTypes::Slide || object.MutiableType == CollidableTypes::Slide;
        const bool jump = object.ObstacleSize.y <= 1;
        if (!slide && !jump) way.wall = std::min(way.wall, distance);
        if (distance < way.next) {
          way.next = distance;
          way.slide = slide;
          way.jump = jump && !slide;
        }
      }
    }
    return way;
  }

  RunnerController& run_;
  CharacterPathKinematics& hero_;
  bool eager_;
};

double ProcessorSeconds(clockid_t clock = CLOCK_THREAD_CPUTIME_ID) {
  timespec time{};
  clock_gettime(clock, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

void Mix(uint64_t& hash, int64_t value) { hash = (hash ^ uint64_t(value)) * 1099511628211u; }

void MeasureFrame(Session& session, FrameCosts& costs) {
  using Clock = std::chrono::steady_clock;
  const auto start = Clock::now();
  const double processorStart = ProcessorSeconds(CLOCK_PROCESS_CPUTIME_ID);
  session.Frame(kStep);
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
  return lines + engine::Format("{0} runs, {1} steps, {2:0} steps/s, hash {3:x16}\n", runs, steps,
                                seconds > 0 ? double(steps) / seconds : 0, int64_t(hash));
}

void LetBotPlay(bool eager) {
  if (Player::State() != "Runner") return;
  Bot(static_cast<RunnerController&>(*Main::Instance().gameStateManager->runnerState->sceneController), eager).Play();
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
        states.FireAction(GameAction::BackButton);
      break;
    case GameStates::AlertCommonReward:  // what the run's boxes held; their chests open by themselves
      states.FireAction(GameAction::Close);
      break;
    default:
      break;
  }
}

SimulationResult Simulate(Session& session, const SimulationOptions& options) {
  SimulationResult result;
  result.hash = 14695981039346656037u;
  auto waitFor = [&](const char* state) {
    for (int i = 0; i < 1200 && Player::State() != state; ++i) {
      if (bool maySave = false; Player::State() == "AlertCommonReward") LetBotAnswer(maySave);
      session.Frame(kStep);
    }
    return Player::State() == state;
  };
  Player::FinishGuide();
  if (!waitFor("Home")) return result;
  // Nothing is held back as it is in a player's first runs and the story's first chapter.
  NetMgr::Instance().m_body->enterEndlessCount = 100;
  Main::Instance().mainMissionManager->SkipMissions(int(MissionChapterMgr::List()[0].missionGroup.size()));
  if (options.world >= 0) ChooseWorld(options.world);
  if (options.quality != Quality::Undefined) Main::Instance().performanceManager->SetDeviceQuality(options.quality);
  engine::Screen::Instance().ShowFrames(options.draw);

  FCGameStateManager& states = *Main::Instance().gameStateManager;
  const RunnerStateData& data = *Main::Instance().runnerManager->runnerStateData;
  for (; result.runs < options.runs; ++result.runs) {
    states.FireAction(GameAction::Go);
    if (!waitFor("Runner")) return result;
    bool maySave = true;
    const int64_t last = result.steps + int64_t(options.seconds) * 60;
    const double start = ProcessorSeconds();  // once a run: asking takes as long as a tenth of a step
    while (Player::State() != "GameOver" && result.steps < last) {
      if (Player::State() != "Runner") {
        LetBotAnswer(maySave);
        ++result.steps;  // so that a screen which he doesn't know ends the run, too
        session.Frame(kStep);
        continue;
      }
      RunnerController& run = static_cast<RunnerController&>(*states.runnerState->sceneController);
      Bot(run, false).Play();
      if (options.draw) {
        MeasureFrame(session, result.frames);
      } else {
        Main::Instance().cameraFollowPlayer->camera->SetEnabled(false);  // nobody looks
        session.Frame(kStep);
      }
      if (++result.steps % 60 == 0 && Player::State() == "Runner")
        Mix(result.hash, int64_t(run.characterPathKinematics->WorldSpacePosition.z * 1000));
    }
    result.seconds += ProcessorSeconds() - start;
    Mix(result.hash, data.Score);
    Mix(result.hash, data.GoldBarsCollectedAndCredited());
    if (Player::State() != "GameOver") states.runnerState->TryToEndGame(true);
    if (!waitFor("GameOver")) return result;
    session.Frame(kStep);
    states.FireAction(GameAction::Close);
    if (!waitFor("Home")) return result;
    session.Frame(kStep);
  }
  return result;
}

}  // namespace game
