#pragma once
#include <cstdint>
#include <vector>

#include "engine/geometry/math.h"
#include "engine/objects/object.h"

namespace game {

class CollidableObject;
class CollisionController;

// Counts for the missions what the hero jumps over and slides under.
class ObstaclesPassed {
 public:
  ObstaclesPassed();
  void SlideUnder(const CollidableObject& obstacle);
  void EndSlide();
  void ForgetSlide() { slidUnder_.clear(); }
  void JumpOver(CollisionController& collision, engine::Vec3 position);  // whatever is below him now
  void Hit(const engine::Ref<CollidableObject>& obstacle) { std::erase(below_, obstacle); }
  void ReportJump();  // once in each step

  bool CountsJumps = false;

 private:
  std::vector<uint32_t> slidUnder_;                             // the ids of those passed in this slide
  std::vector<engine::Ref<CollidableObject>> below_, takeOff_;  // and those that he jumped from
  bool knowsTakeOff_ = false;
};

}  // namespace game
