#pragma once
#include "runner/track/obstacle_group.h"

namespace game {

// A group of obstacles that comes towards the hero.
class MovingObstacle : public ObstacleGroup {
 public:
  float MoveSpeed = 0;  // units a second
};

}  // namespace game
