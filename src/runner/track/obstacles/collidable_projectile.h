#pragma once
#include "engine/geometry/curve.h"
#include "runner/track/obstacles/collidable_object.h"

namespace game {

// What bosses and mad scientists shoot at the hero. It is placed like any object, stays hidden until it is fired, and
// hides again at the end of its flight.
class CollidableProjectile : public CollidableObject {
 public:
  enum class ProjectileState { Inactive, Active };

  void Describe(engine::Fields&) override;
  void OnSpawn(PrefabPoolManager& pool) override;
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void OnUpdate(float deltaTime, CharacterPathKinematics&) override { TryUpdatePositionAndRotation(deltaTime); }
  void OnDeSpawn(PrefabPoolManager& pool) override;
  void OffsetWorld(engine::Vec3 offset) override;
  engine::Vec3 DeSpawnPosition() const override { return StartPosition; }

  void ReSetIniPos(engine::Vec3 position);                                     // the flight starts half a unit above it
  void Fire(engine::Vec3 direction, float distance, float speed, int damage);  // speed: units a second
  void TryUpdatePositionAndRotation(float deltaTime);

  ProjectileState ActiveState = ProjectileState::Inactive;
  int Atk = 0;  // the hit points that it costs him

 private:
  engine::Curve ProjectileCurve = engine::Curve::Linear(0, 0, 1, 1);  // the share of the way, by the share of the time
  engine::Curve RotationCurve = engine::Curve::Linear(0, 1, 1, 1);    // scales the spin, over the flight
  float RotationSpeed = 0;                                            // degrees a second
  engine::Ref<engine::SceneObject> RotatableTransform;                // the part that spins, if there is one

  engine::Vec3 StartPosition{0}, EndPosition{0};
  float ProjectileSpeed = 0, ProjectileDistanceToMove = 0;
  float ProjectileMovementPercentage = 0;
};

}  // namespace game
