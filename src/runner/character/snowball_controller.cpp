#include "runner/character/snowball_controller.h"

#include "engine/objects/scene_object.h"
#include "engine/objects/world.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"

namespace game {

CLASS(SnowballController);

void SnowballController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("SnowballTransform", SnowballTransform)("RotationVector", RotationVector);
}

void SnowballController::StartSnowball(float, RunnerController& run) {
  engine::Unbuilt("debris and effects of the snowball");
  runnerController = run;
  Node().SetActive(true);
}

void SnowballController::OnUpdate(float deltaTime, float) {
  if (deltaTime <= 0) return;
  const float speed = runnerController->characterPathKinematics->RunningSpeed;
  SnowballTransform->SetLocalRotation(SnowballTransform->LocalRotation() *
                                      engine::EulerRotation(RotationVector * speed));
}

void SnowballController::SnowballExplode() { Node().SetActive(false); }
void SnowballController::EndSnowball() { Node().SetActive(false); }

}  // namespace game
