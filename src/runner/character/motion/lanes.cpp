#include "runner/character/motion/lanes.h"

#include "foundation/util/static_random.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/core/streaming/road_behaviour.h"

namespace game {

using engine::Vec3;

namespace {
constexpr float kSprintSlowest = 26, kSprintFastest = 80;  // units a second
constexpr float kBeforeEnemy = 1;                          // where a sprint ends
}  // namespace

void Lanes::Reset(float x) {
  changes_ = turnedBack_ = 0;
  hero_.PositionCharacterOnLane(x < -0.4f ? 0 : x < 0.4f ? 1 : 2);
  GoStraightOn();
}

void Lanes::GoStraightOn() {
  changing_ = false;
  progress_ = previousProgress_ = 1;
  Settle();
}

void Lanes::Settle() {
  offset_ = 0;
  from_ = hero_.CurrentLane;
}

bool Lanes::Go(bool left) {
  const int lane = hero_.CurrentLane + (left ? -1 : 1);
  if (changing_) {
    Reverse();
    ++changes_;
  } else if (lane < 0 || lane >= RoadBehaviour::LaneCount()) {
    return false;
  } else {
    Start(lane);
    if (hero_.InFever) hero_.runnerController->OnLaneChange(left);
  }
  swiped_ = left ? -1 : 1;
  return true;
}

void Lanes::Start(int lane) {
  goesLeft_ = lane < hero_.CurrentLane;
  hero_.PositionCharacterOnLane(lane);
  progress_ = previousProgress_ = 0;
  changing_ = true;
  swiped_ = 0;
  ++changes_;
}

void Lanes::TurnBack() {
  if (changing_ && std::exchange(turnedBack_, changes_) != changes_) Reverse();
}

// Back to where he came from, from where he is: his x is counted from the lane he had been going to.
void Lanes::Reverse() {
  Settle();
  progress_ = previousProgress_ = 1 - previousProgress_;
  hero_.PositionCharacterOnLane(hero_.CurrentLane + (goesLeft_ ? 1 : -1));
  goesLeft_ = !goesLeft_;
  Step(0);
}

void Lanes::JumpToRandomFreeLane() {
  const int lanes = RoadBehaviour::LaneCount();
  Settle();
  Start((hero_.CurrentLane + StaticRandom::Next(1, lanes)) % lanes);
}

float Lanes::RandomOther(float x) const {
  if (std::abs(x) > Width / 2) return 0;
  return StaticRandom::NextBool() ? Width : -Width;
}

void Lanes::Step(float share) {
  const float target = !changing_ ? 0 : goesLeft_ ? -Width : Width;
  previousProgress_ = progress_;
  progress_ = engine::Clamp01(progress_ + share);
  offset_ = engine::Lerp(0.0f, target, progress_);
  if (progress_ >= 1) GoStraightOn();
}

// Faster the farther the enemy is.
void Lanes::SprintAt(Vec3 enemy, float deltaTime) {
  const float distance = enemy.z - kBeforeEnemy - hero_.CurrentLanePosition.z;
  const float speed = std::clamp(kSprintSlowest * distance / Width, kSprintSlowest, kSprintFastest);
  Vec3 way = enemy - hero_.WorldSpacePosition;
  way.y = 0;
  way = engine::Normalized(way);
  hero_.CurrentLanePosition += way * speed * deltaTime;
  hero_.WorldspaceRotation = engine::LookRotation(way);
}

}  // namespace game
