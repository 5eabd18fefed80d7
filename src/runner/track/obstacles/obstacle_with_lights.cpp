/*
 * Runs a vehicle's lights, sounds and turning indicator around one moving state, which SetMoving
 * switches on from outside. Init enters the vehicle in the run's update list with its lights dark,
 * and OnUpdate does nothing until IsMoving is set. Deinit takes it off that list, and OnDeSpawn
 * clears the moving state and the sound flags so that a reused vehicle starts silent and still.
 */
#include "runner/track/obstacles/obstacle_with_lights.h"

#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"
#include "runner/core/runner_controller.h"
#include "runner/effects/performance_manager.h"
#include "runner/track/obstacles/pass_by_obstacle_component.h"
#include "runner/track/obstacles/turning_indicator_component.h"
#include "shell/main.h"

namespace game {

CLASS(ObstacleWithLights);

void ObstacleWithLights::Describe(engine::Fields& f) {
  CollidableObject::Describe(f);
  f.Optional("Lights", Lights).Optional("RearLights", RearLights);
  f("PassByObstacleComponent", passByObstacleComponent);
  f.Optional("TurningIndicatorComponent", turningIndicatorComponent);
}

void ObstacleWithLights::OnInstantiate() {
  CollidableObject::OnInstantiate();
  // The material and its first keyword take memory: not in a frame of the run.
  if (Lights) LightsMaterial = Lights->OwnMaterial();
  ShowLights(true);
  ShowLights(false);
}

void ObstacleWithLights::Init(RunnerController& run, const PlaceableProxyData& data, engine::Vec3 offset,
                              engine::Vec3 characterPosition) {
  CollidableObject::Init(run, data, offset, characterPosition);
  run.AddPlaceableToUpdate(*this);
  ShowLights(false);
  if (RearLights) RearLights->SetEnabled(false);
  if (turningIndicatorComponent) turningIndicatorComponent->Init();
}

// LightsMaterial is set in OnInstantiate only when Lights is there, so the one check covers both.
void ObstacleWithLights::ShowLights(bool on) {
  static const engine::ShaderName blinking("_BLINKING_ON");
  if (!Lights) return;
  Lights->SetEnabled(on);
  LightsMaterial->SetKeyword(blinking, on);
}

void ObstacleWithLights::SetMoving(bool firstInQueue) {
  IsMoving = true;
  // Low quality or a place further back in the queue keeps the front lights dark, but the rear
  // lights come on in either case.
  if (firstInQueue && !Main::Instance().performanceManager->UseLowQuality()) ShowLights(true);
  if (RearLights) RearLights->SetEnabled(true);
}

void ObstacleWithLights::OnUpdate(float deltaTime, CharacterPathKinematics& hero) {
  if (!IsMoving) return;
  if (!Main::Instance().performanceManager->UseLowQuality()) passByObstacleComponent->OnUpdate(deltaTime, hero);
  if (turningIndicatorComponent) turningIndicatorComponent->OnUpdate();
}

void ObstacleWithLights::Deinit() {
  CollidableObject::Deinit();
  // runnerController is read after the base's Deinit, so that must leave it set.
  runnerController->RemovePlaceableFromUpdate(*this);
}

void ObstacleWithLights::OnDeSpawn(PrefabPoolManager& pool) {
  IsMoving = false;
  passByObstacleComponent->OnDespawn();
  CollidableObject::OnDeSpawn(pool);
}

}  // namespace game
