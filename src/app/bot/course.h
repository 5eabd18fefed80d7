#pragma once
#include <vector>

#include "engine/geometry/math.h"
#include "runner/core/enums.h"

namespace game {

class CollidableObject;
class LevelBlockData;
class PlaceableProxyData;

// Level blocks as a player reads them: what is in the way on which lane, what carries him, and where the gold lies. It
// is made from the placements alone, so a block can be judged without running it. Lanes are 0 to 2 from the left.
class Course {
 public:
  static constexpr int kEveryLane = -1;
  static constexpr float kChargeGain = 4;  // what a charge at a banner, a guard or a snowpile adds at most

  struct Obstacle {
    int lane = 0;
    float from = 0, to = 0;
    float bottom = 0, top = 0;
    bool slidUnder = false;
  };
  // Something to run on above the road.
  struct Floor {
    int lane = 0;
    float from = 0, to = 0;
    float fromHeight = 0, toHeight = 0;
  };
  // A set piece that takes whoever comes between `from` and `to`, and holds him up to `until`.
  struct Ride {
    int lane = 0;
    float from = 0, to = 0, until = 0;
    float reach = 3;        // he passes over it above that height
    float gain = 0;         // of speed
    float lockedUntil = 0;  // he takes no swipe before
    bool endsInMiddle = false;
    std::vector<engine::Vec2> flight = {};  // places along the track with his heights there; none on a rope

    float HeightAt(float z) const;
  };
  // Holds on all lanes.
  struct Stretch {
    float from = 0, to = 0;
    float gain = 0;  // of speed
    bool locked = false;
    bool noJumps = false;
    bool unhurt = false;
  };
  struct Prize {
    int lane = 0;
    float z = 0, height = 0;
    bool precious = false;  // worth leaving the gold for
  };

  // Blocks are added in their order; `speed` is the hero's on this one.
  void Add(const LevelBlockData& block, float start, float speed, Worlds world);

  float SpeedAt(float z) const;
  float GroundAt(int lane, float z) const;

  std::vector<Obstacle> obstacles;
  std::vector<Floor> floors;
  std::vector<Ride> rides;
  std::vector<Stretch> stretches;
  std::vector<Prize> prizes;   // nearest first
  std::vector<float> parries;  // where something spans the road until he gives the right swipe

 private:
  struct Pace {
    float from = 0, speed = 0;
  };

  void AddPlacement(const PlaceableProxyData& placement, engine::Vec3 origin);
  bool AddSetPiece(const PlaceableProxyData& placement, const CollidableObject& thing, engine::Vec3 place);
  void AddThrow(engine::Vec3 place);
  bool AddAttack(const CollidableObject& thing, engine::Vec3 place);
  void AddSolid(const CollidableObject& thing, engine::Vec3 place);
  void AddRoof(const CollidableObject& roof, engine::Vec3 place);
  void AddWayDown(const LevelBlockData& block);
  float Speed() const { return paces_.back().speed; }

  std::vector<Pace> paces_;
  Worlds world_ = Worlds::World1;
  bool onRoofs_ = false;
  Floor roof_;  // the last one, if he is on roofs
};

}  // namespace game
