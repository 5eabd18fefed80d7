#pragma once
#include "runner/track/obstacles/collidable_object.h"

namespace game {

// Several placed objects that come and go together. Their places are counted from the group's node "ChildrenTransform".
class ObstacleGroup : public CollidableObject {
 public:
  void Describe(engine::Fields&) override;
  void OnInstantiate() override;
  void AddChild(PlaceableObject& child);
  virtual void AfterChildrenSpawned() {}
  bool HoldsRope() const;
  void OnPlaced() override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  engine::Vec3 DeSpawnPosition() const override;
  engine::Vec3 NearPoolMovePosition() const override;
  const engine::ClassInfo& CorrespondingType() const override;

  engine::Ref<engine::SceneObject> ChildrenTransform;
  std::vector<engine::Ref<PlaceableObject>> CollidableObjects;
  engine::Ref<PlaceableObject> LastPlaceableObject;  // with it the group is passed

 protected:
  bool IsBreakable() const override { return false; }  // its children are

 private:
  void OnDespawn(PoolPrefabBase& child);  // it was collected or cleared
};

}  // namespace game
