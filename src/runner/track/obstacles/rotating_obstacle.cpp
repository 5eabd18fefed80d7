/*
 * Turns the parts of an obstacle in step with the speed that SetMoving hands it, and steps its
 * sounds unless quality is low. Init stores how each part stands and joins the run's update list;
 * until SetMoving is called, OnUpdate leaves the parts alone. Deinit leaves the list, and
 * OnDeSpawn undoes the turning for the next use.
 */
#include "runner/track/obstacles/rotating_obstacle.h"

#include "engine/objects/scene_object.h"
#include "runner/core/runner_controller.h"
#include "runner/effects/performance_manager.h"
#include "runner/track/obstacles/pass_by_obstacle_component.h"
#include "shell/main.h"

namespace game {

CLASS(RotatingObstacle);

void TransformRotationPair::Describe(engine::Fields& f) { f("Transform", Transform)("RotationVector", RotationVector); }

void RotatingObstacle::Describe(engine::Fields& f) {
  CollidableObject::Describe(f);
  f("TransformRotationPairs", TransformRotationPairs)("PassByObstacleComponent", passByObstacleComponent);
}

void RotatingObstacle::Init(RunnerController& run, const PlaceableProxyData& data, engine::Vec3 offset,
                            engine::Vec3 characterPosition) {
  CollidableObject::Init(run, data, offset, characterPosition);
  run.AddPlaceableToUpdate(*this);
  for (auto& part : TransformRotationPairs) part.StartRotation = part.Transform->Rotation();
}

void RotatingObstacle::SetMoving(float speed) {
  IsMoving = true;
  MoveSpeed = speed;
}

void RotatingObstacle::OnUpdate(float deltaTime, CharacterPathKinematics& hero) {
  if (!IsMoving) return;
  if (!Main::Instance().performanceManager->UseLowQuality()) passByObstacleComponent->OnUpdate(deltaTime, hero);
  // The turn follows the distance covered: 90 degrees a unit at speed 4 for 0.05 seconds is 0.2
  // units, so 18 degrees.
  for (auto& part : TransformRotationPairs)
    part.Transform->SetLocalRotation(part.Transform->LocalRotation() *
                                     engine::EulerRotation(part.RotationVector * MoveSpeed * deltaTime));
}

void RotatingObstacle::Deinit() {
  CollidableObject::Deinit();
  runnerController->RemovePlaceableFromUpdate(*this);
}

void RotatingObstacle::OnDeSpawn(PrefabPoolManager& pool) {
  IsMoving = false;
  passByObstacleComponent->OnDespawn();
  // The steps in OnUpdate pile up on each part's rotation, so without this a reused obstacle would
  // begin with its parts as they last stood.
  for (auto& part : TransformRotationPairs) part.Transform->SetRotation(part.StartRotation);
  CollidableObject::OnDeSpawn(pool);
}

}  // namespace game
