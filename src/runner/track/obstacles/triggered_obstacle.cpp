/*
 * Holds a group of obstacles back until the hero passes a point or something else calls
 * TriggerAction. The data class carries that point along with the group and, if it has trigger
 * data, spawns a trigger and links it to the group in both directions. The group is tracked for
 * physics updates from Init to OnDeSpawn, and tests the point there. Subclasses extend
 * TriggerAction to do more than set the flag.
 */
#include "runner/track/obstacles/triggered_obstacle.h"

#include "engine/objects/scene_object.h"
#include "foundation/logging/bl_log.h"
#include "runner/core/collision/runner_physics_controller.h"
#include "runner/core/runner_controller.h"
#include "runner/track/triggers/trigger.h"

namespace game {

using engine::Vec3;

CLASS(TriggeredObstacleData);
CLASS(TriggeredObstacle);

void TriggeredObstacleData::Describe(engine::Fields& f) {
  ObstacleGroupData::Describe(f);
  f("TriggerPosition", TriggerPosition)("TriggerData", triggerData);
}

void TriggeredObstacleData::PlaceAt(Vec3 position) {
  // The difference has to be taken while Position is still the old one. Moving a group from z 10
  // to 25 takes a point at 4 to 19.
  TriggerPosition += position - Position;
  ObstacleGroupData::PlaceAt(position);
}

void TriggeredObstacleData::PreparePools(PrefabPoolManager& pool, Worlds world) {
  ObstacleGroupData::PreparePools(pool, world);
  if (triggerData) triggerData->PreparePools(pool, world);
}

void TriggeredObstacleData::SpawnChildren(ObstacleGroup& group, RunnerController& run, PrefabPoolManager& pool,
                                          Vec3 characterPosition, Worlds world) {
  if (triggerData) {
    PlaceableObject* prefab =
        triggerData->placeableData ? triggerData->placeableData->GetPrefabForWorld(world) : nullptr;
    if (prefab && prefab->Class().IsA(engine::ClassOf<Trigger>())) {
      auto& trigger = static_cast<Trigger&>(pool.Spawn(*prefab));
      // The trigger hangs on the group's node and gets a zero offset, so its authored place counts
      // from the group.
      trigger.Node().SetParent(&group.Node(), false);
      trigger.Init(run, *triggerData, Vec3(0), Vec3(0));
      trigger.ParentPlaceable = group;
      run.AddPlaceableObjectToTheWorld(trigger);
      // The cast is unchecked: this data must be used with a TriggeredObstacle or a class derived
      // from it.
      auto& triggered = static_cast<TriggeredObstacle&>(group);
      triggered.Trigger = trigger;
      trigger.SetTriggerParent(triggered);
    } else {
      // The group still gets its children below, but its Trigger isn't set here.
      BlLog::ErrorT("TriggeredObstacleData", "Can't spawn the trigger of {0}", placeableData->Name());
    }
  }
  ObstacleGroupData::SpawnChildren(group, run, pool, characterPosition, world);
}

void TriggeredObstacle::ApplyPlaceableProxyData(const PlaceableProxyData& data, Vec3 offset) {
  ObstacleGroup::ApplyPlaceableProxyData(data, offset);
  if (data.Class().IsA(engine::ClassOf<TriggeredObstacleData>()))
    TriggerPosition = static_cast<const TriggeredObstacleData&>(data).TriggerPosition + offset;
  // A pooled group may have been set off in its last use, and would not wait again without this.
  Triggered = false;
}

void TriggeredObstacle::Init(RunnerController& run, const PlaceableProxyData& data, Vec3 offset,
                             Vec3 characterPosition) {
  ObstacleGroup::Init(run, data, offset, characterPosition);
  run.runnerPhysicsController->TrackPhysicsUpdate(*this);
}

void TriggeredObstacle::TriggerAction(Vec3, float, float) { Triggered = true; }

void TriggeredObstacle::OnPhysicsUpdate(Vec3 playerPosition, float playerSpeed, float deltaTime) {
  // The product is positive once the hero is on the group's side of the point. With the group at z
  // 100 and the point at 80, a hero at 70 gives 20 * -10 = -200, and at 81 gives 20 * 1 = 20.
  // Whole vectors are used, so x and y differences count too.
  if (!Triggered && glm::dot(Node().Position() - TriggerPosition, playerPosition - TriggerPosition) > 0)
    TriggerAction(playerPosition, playerSpeed, deltaTime);
}

void TriggeredObstacle::OffsetWorld(Vec3 offset) {
  ObstacleGroup::OffsetWorld(offset);
  // The point was stored with the block's offset added, so it has to move whenever the world does.
  TriggerPosition += offset;
}

void TriggeredObstacle::OnDeSpawn(PrefabPoolManager& pool) {
  // Ends the tracking begun in Init, so that a group back in the pool isn't stepped.
  runnerController->runnerPhysicsController->UnTrackPhysicsUpdate(*this);
  // It hangs on this node, which may be handed out again. By now it can belong to another group.
  if (Trigger && Trigger->ParentPlaceable.Get() == this)
    runnerController->RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(*Trigger);
  Trigger = nullptr;
  ObstacleGroup::OnDeSpawn(pool);
}

}  // namespace game
