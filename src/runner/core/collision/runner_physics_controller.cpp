/*
 * Moves the tracked objects and keeps a fast group from jumping over the hero within one step. The
 * pre-update lets each object move, and where a group's solid part went past him it notes the
 * group's new place and sets it back level with him. The hero's collision belongs between the two
 * updates; the post-update then puts the noted groups where they had moved to.
 * RemovePostUpdatePlacable, called in between, drops a group from the list so that it stays where
 * it was held.
 */
#include "runner/core/collision/runner_physics_controller.h"

#include "engine/objects/scene_object.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/track/obstacles/obstacle_group.h"

namespace game {

CLASS(RunnerPhysicsController);

namespace {

constexpr float kPassMargin = 0.1f;  // behind the hero, where a group still counts as not yet past him

ObstacleGroup* AsGroup(PlaceableObject& object) {
  return object.Class().IsA(engine::ClassOf<ObstacleGroup>()) ? static_cast<ObstacleGroup*>(&object) : nullptr;
}

// The part of a group that the hero can run into.
CollidableObject* SolidPart(const ObstacleGroup& group) {
  for (auto& child : group.CollidableObjects) {
    if (!child || !child->Class().IsA(engine::ClassOf<CollidableObject>())) continue;
    auto& collidable = static_cast<CollidableObject&>(*child);
    // The first child that is purely solid counts; one with TriggerAndCollision is passed over.
    if (collidable.CollisionConfig() == ObstacleCollisionConfig::Collision) return &collidable;
  }
  return nullptr;
}

}  // namespace

void RunnerPhysicsController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("CharacterPathKinematics", characterPathKinematics);
}

void RunnerPhysicsController::TrackPhysicsUpdate(PlaceableObject& object) { PhysicsUpdateObjects.push_back(object); }
void RunnerPhysicsController::UnTrackPhysicsUpdate(PlaceableObject& object) { PhysicsUpdateObjects.Remove(object); }

void RunnerPhysicsController::OnPhysicsPreUpdatePlaceables(float playerZ, engine::Vec3 playerPosition,
                                                           float deltaTime) {
  PhysicsPostUpdateObjects.clear();
  for (size_t i = 0; i < PhysicsUpdateObjects.size(); ++i) {
    PlaceableObject& object = *PhysicsUpdateObjects[i];
    ObstacleGroup* group = AsGroup(object);
    CollidableObject* solid = group ? SolidPart(*group) : nullptr;
    float before = solid ? solid->Node().Position().z : 0;
    object.OnPhysicsUpdate(playerPosition, characterPathKinematics->RunningSpeed, deltaTime);
    if (!solid || characterPathKinematics->GodMode) continue;
    // Goes on only if the solid part crossed him in this step. Moving from z 12 to 9 with the hero
    // at 10 it did, as 10 is below 12.1 and above 9; ending at 11 it would still be ahead of him.
    if (playerZ >= before + kPassMargin || playerZ <= solid->Node().Position().z) continue;
    engine::Vec3 position = object.Node().Position();
    PhysicsPostUpdateObjects.push_back({object, position});
    // Takes off the part's own place in the group, so that the part and not the group's origin
    // lies at the hero: with playerZ 10 and a local z of 2 the group goes to 8.
    position.z = playerZ - solid->Node().LocalPosition().z;
    object.Node().SetPosition(position);
  }
}

void RunnerPhysicsController::OnPhysicsPostUpdatePlaceables() {
  // The list stays filled until the next pre-update clears it; objects gone since then are
  // skipped.
  for (auto& [object, position] : PhysicsPostUpdateObjects)
    if (object) object->Node().SetPosition(position);
}

void RunnerPhysicsController::RemovePostUpdatePlacable(CollidableObject& hit) {
  auto found = std::find_if(PhysicsPostUpdateObjects.begin(), PhysicsPostUpdateObjects.end(), [&](auto& movement) {
    const auto& children = static_cast<ObstacleGroup&>(*movement.object).CollidableObjects;  // only groups are held
    return std::find(children.begin(), children.end(), &hit) != children.end();
  });
  // A hit on something outside the held groups changes nothing.
  if (found != PhysicsPostUpdateObjects.end()) PhysicsPostUpdateObjects.erase(found);
}

}  // namespace game
