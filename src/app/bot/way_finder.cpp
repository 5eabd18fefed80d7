#include "app/bot/way_finder.h"

namespace game {

namespace {

using enum MoveActions;

constexpr float kTick = 0.05f;                    // seconds
constexpr float kJumpRise = 10, kGravity = -25;   // a jump takes 0.8 seconds and is 2 high
constexpr float kHalfDepth = 0.25f, kHeight = 1;  // the size of the hero's box

// Stances with the same key have the same future, near enough.
uint64_t KeyOf(const Stance& stance) {
  auto rounded = [](float value, float step) { return uint64_t(int64_t(std::floor(value / step))); };
  uint64_t key = rounded(stance.z, 0.25f);
  for (uint64_t part : {uint64_t(stance.lane), rounded(stance.height, 0.25f), rounded(stance.rise, 0.5f),
                        rounded(stance.slideLeft, kTick), uint64_t(stance.ride != nullptr)})
    key = key * 257 + part;
  return key;
}

bool Flies(const Stance& stance) { return stance.ride && !stance.ride->flight.empty(); }

}  // namespace

Way WayFinder::Find(const Course& course, const Stance& start, float goal, const WayRules& rules) {
  WayFinder finder(course, start.z, goal, rules);
  finder.best_.reaches = start.z;
  finder.best_.arrives = finder.RunOn(start, 0, rules.firstMove);
  return std::move(finder.best_);
}

WayFinder::WayFinder(const Course& course, float start, float goal, const WayRules& rules)
    : course_(course), goal_(goal), rules_(rules) {
  const float seenUpTo = goal + course.SpeedAt(goal) * (rules.margin + 2 * kTick);
  for (const Course::Obstacle& obstacle : course.obstacles)
    if (obstacle.to + kHalfDepth >= start && obstacle.from <= seenUpTo) obstacles_.push_back(obstacle);
}

// Depth first: what he wishes, else waiting, else any move. So each move that he needs comes as late as it may.
bool WayFinder::Search(const Stance& stance, float time) {
  if (!tried_.insert(KeyOf(stance)).second) return false;
  auto tryMove = [&](MoveActions move) {
    Stance next = stance;
    if (!Make(move, next)) return false;
    moves_.push_back({time, move, stance.z, stance.held});
    if (RunOn(next, time, rules_.between)) return true;
    moves_.pop_back();
    return false;
  };
  const MoveActions wish = rules_.goesForGold ? Wish(stance) : None;
  if ((wish != None && tryMove(wish)) || RunOn(stance, time, kTick)) return true;
  return (HasObstacleAhead(stance, 0.6f) && tryMove(Down)) || (HasObstacleAhead(stance, 1) && tryMove(Up)) ||
         tryMove(Left) || tryMove(Right);
}

// Without a move for so long; then the search goes on.
bool WayFinder::RunOn(Stance stance, float time, float seconds) {
  for (float run = 0; run < seconds - kTick / 10; run += kTick) {
    if (!Tick(stance)) return false;
    time += kTick;
    const bool there = stance.z >= goal_;
    if (there && rules_.endsOnFoot && (stance.inTheAir || stance.ride)) return false;
    if (there || stance.z > best_.reaches) best_ = {moves_, stance.z, stance};
    if (there) return true;
  }
  return Search(stance, time);
}

// Towards the next prize within his reach, and up when one hangs right before him.
MoveActions WayFinder::Wish(const Stance& stance) const {
  const float speed = course_.SpeedAt(stance.z);
  const auto& prizes = course_.prizes;
  const Course::Prize* next = nullptr;
  bool hangs = false;
  auto prize = std::partition_point(prizes.begin(), prizes.end(), [&](auto& one) { return one.z < stance.z; });
  for (; prize != prizes.end() && prize->z < stance.z + speed * 1.2f; ++prize) {
    if (std::abs(prize->height - stance.height) > 2.2f) continue;
    const bool own = prize->lane == stance.lane;
    hangs |=
        own && prize->z < stance.z + speed * 0.25f && prize->height > course_.GroundAt(stance.lane, prize->z) + 0.8f;
    if (!own && !prize->precious && prize->z < stance.z + speed * 0.15f) continue;  // too late for it
    if (!next || prize->precious || (own && next->lane != stance.lane && prize->z < next->z + 2)) next = &*prize;
    if (prize->precious) break;
  }
  if (!next) return None;
  if (next->lane != stance.lane) return next->lane < stance.lane ? Left : Right;
  return hangs ? Up : None;
}

bool WayFinder::Make(MoveActions move, Stance& stance) const {
  const Course::Stretch stretch = StretchAt(stance.z);
  if (stretch.locked || (stance.ride && stance.z < stance.ride->lockedUntil)) return false;
  stance.slideLeft = 0;  // any move ends a slide
  if (move == Left || move == Right) {
    stance.lane += move == Left ? -1 : 1;
    if (stance.lane < 0 || stance.lane > 2) return false;
    const float slack = course_.SpeedAt(stance.z) * (rules_.margin + kTick);
    for (float z : {stance.z - slack, stance.z, stance.z + slack})
      if (course_.GroundAt(stance.lane, z) > stance.height + 0.01f) return false;  // he would bump into its side
    return true;
  }
  if (stance.inTheAir || stance.ride || stretch.noJumps) return false;
  if (move == Down) {
    stance.slideLeft = Stance::kSlideSeconds;
  } else {
    stance.inTheAir = true;
    stance.rise = kJumpRise;
  }
  return true;
}

bool WayFinder::HasObstacleAhead(const Stance& stance, float seconds) const {
  const float end = stance.z + (course_.SpeedAt(stance.z) + Course::kChargeGain) * seconds;
  for (const Course::Obstacle& obstacle : obstacles_)
    if (obstacle.lane == stance.lane && obstacle.from > stance.z && obstacle.from < end) return true;
  return false;
}

bool WayFinder::Tick(Stance& stance) const {
  const Stance before = stance;
  const Course::Stretch stretch = StretchAt(stance.z);
  const float speed = course_.SpeedAt(stance.z) + std::max(stretch.gain, stance.ride ? stance.ride->gain : 0);
  stance.z += speed * kTick;
  stance.slideLeft = std::max(stance.slideLeft - kTick, 0.0f);
  if (!stance.ride) Board(stance, before.z);

  const float ground = course_.GroundAt(stance.lane, stance.z);
  if (Flies(stance)) {
    stance.height = std::max(ground, stance.ride->HeightAt(stance.z));
    stance.rise = 0;
    stance.inTheAir = stance.height > ground;
  } else {
    stance.height += (stance.rise + kGravity * kTick / 2) * kTick;
    stance.rise += kGravity * kTick;
    const float sticks = before.inTheAir ? 0.01f : 0.1f;  // a runner stays on a slope that falls away
    stance.inTheAir = stance.height > ground + sticks;
    if (!stance.inTheAir) {
      stance.height = ground;
      stance.rise = 0;
    }
  }
  if (stance.ride || stretch.locked || stretch.unhurt) stance.held += stance.z - before.z;
  if (stance.ride && stance.z >= stance.ride->until) stance.ride = nullptr;
  if (stretch.unhurt) return true;

  const float slack = kHalfDepth + speed * rules_.margin;
  const float feet = std::min(before.height, stance.height), head = std::max(before.height, stance.height) + kHeight;
  for (const Course::Obstacle& obstacle : obstacles_) {
    if (obstacle.lane != stance.lane || obstacle.from > stance.z + slack || obstacle.to < before.z - slack) continue;
    if (feet < obstacle.top && head > obstacle.bottom && !(obstacle.slidUnder && stance.slideLeft > 0)) return false;
  }
  return true;
}

void WayFinder::Board(Stance& stance, float from) const {
  for (const Course::Ride& ride : course_.rides) {
    if (stance.z < ride.from || from > ride.to || stance.height > ride.reach) continue;
    if (ride.lane != stance.lane && ride.lane != Course::kEveryLane) continue;
    stance.ride = &ride;
    if (ride.endsInMiddle) stance.lane = 1;
  }
}

Course::Stretch WayFinder::StretchAt(float z) const {
  Course::Stretch all;
  for (const Course::Stretch& stretch : course_.stretches) {
    if (z < stretch.from || z > stretch.to) continue;
    all.gain = std::max(all.gain, stretch.gain);
    all.locked |= stretch.locked;
    all.noJumps |= stretch.noJumps;
    all.unhurt |= stretch.unhurt;
  }
  return all;
}

}  // namespace game
