/*
 * Holds the placed objects that belong to a group and passes placement and removal on to them.
 * AddChild attaches a child and listens for its end. Two names differ by one capital: OnDespawn
 * hears that a single child has gone, while OnDeSpawn ends the group itself and releases the
 * children still held.
 */
#include "runner/track/obstacles/obstacle_group.h"

#include "engine/geometry/box_collider.h"
#include "engine/objects/scene_object.h"
#include "runner/core/runner_controller.h"

namespace game {

CLASS(ObstacleGroup);

namespace {
// Room reserved in advance, not a limit; a thirteenth child still fits.
constexpr size_t kUsualChildren = 12;
}

void ObstacleGroup::Describe(engine::Fields& f) {
  CollidableObject::Describe(f);
  f("ChildrenTransform", ChildrenTransform);
}

const engine::ClassInfo& ObstacleGroup::CorrespondingType() const { return engine::ClassOf<ObstacleGroupData>(); }

void ObstacleGroup::OnInstantiate() {
  CollidableObject::OnInstantiate();
  CollidableObjects.reserve(kUsualChildren);
  for (engine::SceneObject* node : {&Node(), ChildrenTransform.Get()}) node->ReserveChildren(kUsualChildren);
}

void ObstacleGroup::AddChild(PlaceableObject& child) {
  CollidableObjects.push_back(child);
  child.Node().SetParent(ChildrenTransform.Get(), false);
  child.Listener = {this, &ObstacleGroup::OnDespawn};
}

bool ObstacleGroup::HoldsRope() const {
  return std::any_of(CollidableObjects.begin(), CollidableObjects.end(), [](auto& child) {
    // AddChild accepts any placeable, so a child may not be collidable; the cast then gives null
    // and it is passed over.
    auto* object = dynamic_cast<CollidableObject*>(child.Get());
    return object && object->CollidableType == CollidableTypes::Ropes;
  });
}

void ObstacleGroup::OnPlaced() {
  CollidableObject::OnPlaced();
  // Counting down keeps the index valid if a child drops out during its own call: after number 4
  // of 0 to 4 goes, 3 is still there.
  for (size_t i = CollidableObjects.size(); i-- > 0;) CollidableObjects[i]->OnPlaced();
}

engine::Vec3 ObstacleGroup::NearPoolMovePosition() const {
  // The first child stands for the near end of the group, as LastPlaceableObject does for the far
  // end below.
  return CollidableObjects.empty() ? CollidableObject::NearPoolMovePosition()
                                   : CollidableObjects[0]->NearPoolMovePosition();
}

engine::Vec3 ObstacleGroup::DeSpawnPosition() const {
  return LastPlaceableObject ? LastPlaceableObject->DeSpawnPosition() : Node().Position();
}

void ObstacleGroup::OnDespawn(PoolPrefabBase& child) {
  // Cut the link, or the child would go on reporting to this group in its next use.
  child.Listener = {};
  std::erase_if(CollidableObjects, [&](auto& held) { return held.Get() == &child; });
  // DeSpawnPosition then falls back to the group's own node.
  if (LastPlaceableObject.Get() == &child) LastPlaceableObject = nullptr;
}

void ObstacleGroup::OnDeSpawn(PrefabPoolManager& pool) {
  CollidableObject::OnDeSpawn(pool);
  for (size_t i = CollidableObjects.size(); i-- > 0;) {
    // Must come before the removal: otherwise the child's despawn would call OnDespawn, which
    // erases from the list being walked or reaches a group already given up.
    CollidableObjects[i]->Listener = {};
    runnerController->RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(*CollidableObjects[i]);
  }
  CollidableObjects.clear();
  LastPlaceableObject = nullptr;
}

}  // namespace game
