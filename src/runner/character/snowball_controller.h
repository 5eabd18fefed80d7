#pragma once
#include "engine/objects/component.h"

namespace game {

class RunnerController;

// The snowball that a hero rolls in. His kinematics time it.
class SnowballController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartSnowball(float duration, RunnerController& run);
  void OnUpdate(float deltaTime, float secondsLeft);
  void SnowballExplode();
  void EndSnowball();

 private:
  engine::Ref<engine::SceneObject> SnowballTransform;  // the ball that rolls
  engine::Vec3 RotationVector{0};                      // degrees in each step for each unit of the hero's speed
  engine::Ref<RunnerController> runnerController;
};

}  // namespace game
