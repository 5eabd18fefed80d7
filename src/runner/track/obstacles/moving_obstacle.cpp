/*
 * Brings a group of obstacles towards the hero by moving its node through an OncomingMotion. Init
 * takes the speed from the data, subscribes to physics updates and begins the motion, and
 * OnDeSpawn unsubscribes. AfterChildrenSpawned tells lit and rotating children about the movement.
 */
#include "runner/track/obstacles/moving_obstacle.h"

#include "engine/objects/scene_object.h"
#include "runner/core/collision/runner_physics_controller.h"
#include "runner/core/runner_controller.h"
#include "runner/track/obstacles/obstacle_with_lights.h"
#include "runner/track/obstacles/rotating_obstacle.h"

namespace game {

using engine::Vec3;

CLASS(MovingObstacleData);
CLASS(MovingObstacle);

void MovingObstacleData::Describe(engine::Fields& f) {
  ObstacleGroupData::Describe(f);
  f("MoveSpeed", MoveSpeed);
}

void MovingObstacle::Init(RunnerController& run, const PlaceableProxyData& data, Vec3 offset, Vec3 characterPosition) {
  ObstacleGroup::Init(run, data, offset, characterPosition);
  // Plain group data has no MoveSpeed to read, so the type is tested before the cast.
  if (data.Class().IsA(CorrespondingType())) motion_.MoveSpeed = static_cast<const MovingObstacleData&>(data).MoveSpeed;
  run.runnerPhysicsController->TrackPhysicsUpdate(*this);
  motion_.Begin(Node(), run);
}

// The first one of a queue lights the way.
void MovingObstacle::AfterChildrenSpawned() {
  bool first = true;
  for (auto& child : CollidableObjects) {
    if (child->Class().IsA(engine::ClassOf<ObstacleWithLights>()))
      static_cast<ObstacleWithLights&>(*child).SetMoving(std::exchange(first, false));
    else if (child->Class().IsA(engine::ClassOf<RotatingObstacle>()))
      static_cast<RotatingObstacle&>(*child).SetMoving(MoveSpeed());
  }
}

void MovingObstacle::OnPhysicsUpdate(Vec3 playerPosition, float, float deltaTime) {
  // Of the hero's position only z, the way along the track, enters the motion.
  motion_.Move(Node(), playerPosition.z, deltaTime);
}

void MovingObstacle::OffsetWorld(Vec3 offset) {
  ObstacleGroup::OffsetWorld(offset);
  motion_.OffsetWorld(offset);
}

void MovingObstacle::OnDeSpawn(PrefabPoolManager& pool) {
  // Unsubscribes first, so that no physics update moves a group that is back in the pool.
  runnerController->runnerPhysicsController->UnTrackPhysicsUpdate(*this);
  ObstacleGroup::OnDeSpawn(pool);
}

}  // namespace game
