#include "app/bot/bot.h"

#include "engine/platform/input.h"
#include "runner/boss/boss_drops.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/core/streaming/world_data.h"

namespace game {

namespace {

constexpr float kPlansEvery = 0.25f;              // seconds
constexpr float kCalmSpeed = 10, kTopSpeed = 24;  // he slips never at the one, most at the other

// What a swipe that goes askew counts as: one of the two directions beside it.
MoveActions Beside(MoveActions move, bool first) {
  using enum MoveActions;
  if (move == Up || move == Down) return first ? Left : Right;
  return first ? Up : Down;
}

// One press, which the coming frame sees.
void Press(engine::Key key) {
  engine::Input::KeyChanges(key, true);
  engine::Input::KeyChanges(key, false);
}

void Parry(const RunnerController& run) {
  using engine::Key;
  constexpr Key kArrows[] = {Key::None, Key::Up, Key::Down, Key::Left, Key::Right};  // by SwipeDirection
  for (auto& placed : run.NearObstacles)
    if (const auto* roller = dynamic_cast<const BossObstacleQTE*>(placed.Get()); roller && roller->Waits())
      return Press(kArrows[int(roller->TargetDirection)]);
}

engine::Key ArrowOf(MoveActions move) {
  using engine::Key;
  using enum MoveActions;
  return move == Up ? Key::Up : move == Down ? Key::Down : move == Left ? Key::Left : Key::Right;
}

// The jetbike's chase gets faster all the time; whole steps of 4 spare him reading the track anew in every frame.
float SpeedOn(const LevelBlockBehaviour& block, const CharacterPathKinematics& hero) {
  const bool chase =
      hero.CurrentRunnerState == MotionState::Jetbiking && block.LevelBlock->Type == LevelBlockTypes::Special;
  const float own = float(block.stageData->PlayerSpeed);
  return chase ? std::max(own, std::ceil(hero.CurrentSpeed / 4) * 4) : own;
}

}  // namespace

void Bot::Play(const RunnerController& run) {
  const CharacterPathKinematics& hero = *run.characterPathKinematics;
  const float passed = GameTime::DeltaTime(), height = hero.WorldSpacePosition.y;
  const float rise = passed > 0 ? (height - lastHeight_) / passed : 0;
  lastHeight_ = height;
  for (float* seconds : {&untilPlan_, &untilReady_, &slideLeft_}) *seconds = std::max(*seconds - passed, 0.0f);
  const bool hasTrack = run.ActiveLevelBlockBehaviour && run.ActiveLevelBlockBehaviour->LevelBlock;
  if (hero.GameOver || hero.BossQTETime || !hero.CanMove || !hasTrack || run.bossFightController->InFinale()) {
    next_.reset();
    decided_ = false;
    if (hero.BossQTETime && !hero.GameOver) Parry(run);
    return;
  }

  if (next_) next_->time -= passed;
  if (!decided_ && untilPlan_ == 0) {
    ReadTrack(run);
    Plan(StanceOf(run, rise));
  }
  if (!next_) return;
  const float reckoned = (skill_.quickest + skill_.slowest) / 2;
  if (!decided_ && next_->time <= reckoned + passed / 2) {
    decided_ = true;
    next_->time = engine::Lerp(skill_.quickest, skill_.slowest, Roll());
  }
  if (decided_ && next_->time <= 0) Swipe(run);
}

void Bot::ReadTrack(const RunnerController& run) {
  const CharacterPathKinematics& hero = *run.characterPathKinematics;
  std::vector<float> track;
  for (const LevelBlockBehaviour* block = run.ActiveLevelBlockBehaviour.Get(); block; block = block->Next())
    track.insert(track.end(), {block->EndPosition.z, float(block->LevelBlock->Id()), SpeedOn(*block, hero)});
  if (track == trackRead_) return;
  trackRead_ = std::move(track);
  course_ = {};
  for (const LevelBlockBehaviour* block = run.ActiveLevelBlockBehaviour.Get(); block; block = block->Next())
    course_.Add(*block->LevelBlock, block->LevelBlockPosition.z, SpeedOn(*block, hero), block->worldData->World);
}

Stance Bot::StanceOf(const RunnerController& run, float rise) const {
  const CharacterPathKinematics& hero = *run.characterPathKinematics;
  Stance stance{.z = hero.WorldSpacePosition.z, .height = hero.WorldSpacePosition.y, .lane = hero.CurrentLane};
  const float ground = course_.GroundAt(stance.lane, stance.z);
  stance.inTheAir = hero.AnimateJump || stance.height > ground + 0.4f;
  if (stance.inTheAir)
    stance.rise = std::clamp(rise, -12.0f, 10.0f);
  else
    stance.height = ground;
  stance.slideLeft = hero.IsDucking ? slideLeft_ : 0;
  const bool carried = hero.IsSliding() || hero.TransitionUpTime() >= 0 || (stance.inTheAir && !hero.AnimateJump);
  for (const Course::Ride& ride : course_.rides)
    if (carried && stance.z > ride.from - 1 && stance.z < ride.until) stance.ride = &ride;
  return stance;
}

// With the room that he likes, or with less where there isn't that much.
void Bot::Plan(const Stance& stance) {
  const float goal = stance.z + course_.SpeedAt(stance.z) * skill_.sight;
  WayRules rules{.firstMove = std::max(untilReady_, (skill_.quickest + skill_.slowest) / 2),
                 .between = skill_.between,
                 .goesForGold = true};
  Way way;
  for (float share : {1.0f, 0.5f, 0.0f}) {
    rules.margin = skill_.margin * share;
    way = WayFinder::Find(course_, stance, goal, rules);
    if (way.arrives) break;
  }
  next_ = way.moves.empty() ? std::nullopt : std::optional(way.moves.front());
  untilPlan_ = kPlansEvery;
}

void Bot::Swipe(const RunnerController& run) {
  MoveActions move = std::exchange(next_, std::nullopt)->move;
  decided_ = false;
  untilReady_ = skill_.between;
  untilPlan_ = 0.02f;  // he looks anew when the move has begun
  if (!run.runnerInputController->IsInputEnabled()) return;
  const float hurry =
      engine::Clamp01((run.characterPathKinematics->CurrentSpeed - kCalmSpeed) / (kTopSpeed - kCalmSpeed));
  if (Roll() < skill_.slips * hurry) move = Beside(move, Roll() < 0.5f);
  if (move == MoveActions::Down) slideLeft_ = Stance::kSlideSeconds;
  Press(ArrowOf(move));
}

}  // namespace game
