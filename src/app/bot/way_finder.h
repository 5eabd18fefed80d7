#pragma once
#include <unordered_set>
#include <vector>

#include "app/bot/course.h"
#include "runner/character/enums.h"

namespace game {

// The hero, as far as it matters for what he can do next.
struct Stance {
  static constexpr float kSlideSeconds = 0.55f;  // of his clip's 0.6: it begins a frame late

  float z = 0, height = 0;
  int lane = 1;
  bool inTheAir = false;
  float rise = 0;       // units a second, in the air
  float slideLeft = 0;  // seconds
  const Course::Ride* ride = nullptr;
  float held = 0;  // units along which set pieces have held him by now
};

// What a way must be like. Times are seconds.
struct WayRules {
  float firstMove = 0;    // none comes earlier
  float between = 0.35f;  // two moves, at least
  float margin = 0.05f;   // by which each move could come early or late
  bool goesForGold = false;
  bool endsOnFoot = false;  // neither in the air nor on a ride
};

struct Way {
  struct Move {
    float time = 0;  // seconds from the start
    MoveActions move = MoveActions::None;
    float z = 0;     // where he begins it
    float held = 0;  // units along which set pieces have held him by then
  };
  std::vector<Move> moves;
  float reaches = 0;  // how far along the track
  Stance end;         // the furthest
  bool arrives = false;
};

// Searches a course for moves that bring the hero through unhurt. It knows lane changes, jumps and slides, and leaves
// out what only experts do: slamming down from a jump, and running on walls.
class WayFinder {
 public:
  // Where no way arrives, the one that gets furthest.
  static Way Find(const Course& course, const Stance& start, float goal, const WayRules& rules);

 private:
  WayFinder(const Course& course, float start, float goal, const WayRules& rules);
  bool Search(const Stance& stance, float time);
  bool RunOn(Stance stance, float time, float seconds);
  MoveActions Wish(const Stance& stance) const;
  bool Make(MoveActions move, Stance& stance) const;  // false when he can't
  bool HasObstacleAhead(const Stance& stance, float seconds) const;
  bool Tick(Stance& stance) const;  // false when he is hurt
  void Board(Stance& stance, float from) const;
  Course::Stretch StretchAt(float z) const;  // all that hold there, in one

  const Course& course_;
  const float goal_;
  const WayRules rules_;
  std::vector<Course::Obstacle> obstacles_;  // between start and goal
  std::unordered_set<uint64_t> tried_;
  std::vector<Way::Move> moves_;  // how the present stance was reached
  Way best_;
};

}  // namespace game
