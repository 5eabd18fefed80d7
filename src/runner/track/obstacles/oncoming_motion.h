#pragma once
#include "engine/geometry/math.h"

namespace engine {
class SceneObject;
}

namespace game {

class RunnerController;

// Drives something towards the hero so that they meet at its authored place, whatever his speed; then it drives on.
class OncomingMotion {
 public:
  float MoveSpeed = 0;                                                 // units a second
  void Begin(engine::SceneObject& node, const RunnerController& run);  // from its authored place
  void Move(engine::SceneObject& node, float playerZ, float deltaTime) const;
  void OffsetWorld(engine::Vec3 offset);

 private:
  engine::Vec3 TriggerObstaclePosition{0};  // where the obstacle starts
  engine::Vec3 CharacterEndPosition{0};     // where it meets the hero
  float TriggerCharacterZPosition = 0;      // where the hero was when it started
};

}  // namespace game
