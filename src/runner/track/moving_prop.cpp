/*
 * Drives a prop towards the hero by handing its node to an OncomingMotion. Init takes the speed
 * from the data, subscribes to physics updates and begins the motion; each physics update then
 * advances it.
 */
#include "runner/track/moving_prop.h"

#include "engine/objects/scene_object.h"
#include "runner/core/collision/runner_physics_controller.h"
#include "runner/core/runner_controller.h"

namespace game {

CLASS(MovingPropData);
CLASS(MovingProp);

void MovingPropData::Describe(engine::Fields& f) {
  PlaceableProxyData::Describe(f);
  f("MoveSpeed", MoveSpeed);
}

const engine::ClassInfo& MovingProp::CorrespondingType() const { return engine::ClassOf<MovingPropData>(); }

void MovingProp::Init(RunnerController& run, const PlaceableProxyData& data, engine::Vec3 offset,
                      engine::Vec3 characterPosition) {
  Prop::Init(run, data, offset, characterPosition);
  // The cast holds only for MovingPropData; with other data the speed stays as it was.
  if (data.Class().IsA(CorrespondingType())) motion_.MoveSpeed = static_cast<const MovingPropData&>(data).MoveSpeed;
  run.runnerPhysicsController->TrackPhysicsUpdate(*this);
  motion_.Begin(Node(), run);
}

void MovingProp::OnPhysicsUpdate(engine::Vec3 playerPosition, float, float deltaTime) {
  motion_.Move(Node(), playerPosition.z, deltaTime);
}

void MovingProp::OffsetWorld(engine::Vec3 offset) {
  Prop::OffsetWorld(offset);
  // The motion gets the same shift as the prop, so that both stay in one frame of coordinates.
  motion_.OffsetWorld(offset);
}

void MovingProp::OnDeSpawn(PrefabPoolManager& pool) {
  // Ends the subscription made in Init before the prop goes back to the pool, where it must not be
  // moved.
  runnerController->runnerPhysicsController->UnTrackPhysicsUpdate(*this);
  Prop::OnDeSpawn(pool);
}

}  // namespace game
