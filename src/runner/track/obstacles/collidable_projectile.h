#pragma once
#include "runner/track/obstacles/collidable_object.h"

namespace game {

// What bosses and mad scientists shoot at the hero.
class CollidableProjectile : public CollidableObject {
 public:
  int Atk = 0;  // the hit points that it costs him
};

}  // namespace game
