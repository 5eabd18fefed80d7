/*
 * Flies an object in a straight line once it is fired. Init stores the start and joins the update
 * list, Fire sets the end, the speed and the Active state, and each update turns progress into a
 * position through ProjectileCurve. Start and end are world positions, so a shift of the world
 * must move both.
 */
#include "runner/track/obstacles/collidable_projectile.h"

#include "engine/objects/scene_object.h"
#include "runner/core/runner_controller.h"

namespace game {

using engine::Vec3;

CLASS(CollidableProjectile);

void CollidableProjectile::Describe(engine::Fields& f) {
  CollidableObject::Describe(f);
  f("ProjectileCurve", ProjectileCurve)("RotationCurve", RotationCurve)("RotationSpeed", RotationSpeed);
  f.Optional("RotatableTransform", RotatableTransform);
}

void CollidableProjectile::OnSpawn(PrefabPoolManager& pool) {
  CollidableObject::OnSpawn(pool);
  Node().SetActive(false);
}

void CollidableProjectile::Init(RunnerController& run, const PlaceableProxyData& data, Vec3 offset,
                                Vec3 characterPosition) {
  CollidableObject::Init(run, data, offset, characterPosition);
  ReSetIniPos(Node().Position());
  run.AddPlaceableToUpdate(*this);
  ActiveState = ProjectileState::Inactive;
  ProjectileMovementPercentage = 0;
}

void CollidableProjectile::OnDeSpawn(PrefabPoolManager& pool) {
  CollidableObject::OnDeSpawn(pool);
  runnerController->RemovePlaceableFromUpdate(*this);
  ActiveState = ProjectileState::Inactive;
}

void CollidableProjectile::OffsetWorld(Vec3 offset) {
  CollidableObject::OffsetWorld(offset);
  StartPosition += offset;
  EndPosition += offset;
}

// Call it before Fire, which measures the end from this start; during a flight it would move the
// start alone and bend the path.
void CollidableProjectile::ReSetIniPos(Vec3 position) { StartPosition = position + Vec3(0, 0.5f, 0); }

void CollidableProjectile::Fire(Vec3 direction, float distance, float speed, int damage) {
  // The direction should have length 1: with length 2 and a distance of 10 the end lies 20 units
  // away, while progress is still reckoned over 10.
  EndPosition = StartPosition + direction * distance;
  ProjectileSpeed = speed;
  ProjectileDistanceToMove = distance;
  ProjectileMovementPercentage = 0;
  Atk = damage;
  ActiveState = ProjectileState::Active;
  Node().SetActive(true);
}

void CollidableProjectile::TryUpdatePositionAndRotation(float deltaTime) {
  if (ActiveState != ProjectileState::Active) return;
  float& progress = ProjectileMovementPercentage;
  // Tested before the step, so that the projectile is placed at the end of its curve for one
  // update, and clears obstacles there, before it is hidden.
  if (progress >= 1) {
    ActiveState = ProjectileState::Inactive;
    return Node().SetActive(false);
  }
  // At speed 10 over 20 units, an update of 0.1 seconds adds 0.05, so the flight takes 2 seconds.
  // A distance of 0 would divide by zero and counts as arrived.
  progress = ProjectileDistanceToMove > 0
                 ? engine::Clamp01(progress + ProjectileSpeed * deltaTime / ProjectileDistanceToMove)
                 : 1;
  // The clamp keeps a curve that overshoots from carrying it past either end.
  Node().SetPosition(engine::Lerp(StartPosition, EndPosition, engine::Clamp01(ProjectileCurve.Evaluate(progress))));
  if (RotatableTransform)
    RotatableTransform->Turn(engine::kForward, RotationSpeed * deltaTime * RotationCurve.Evaluate(progress));
  runnerController->ClearObstaclesByScientistProjectile(Node().Position());
}

}  // namespace game
