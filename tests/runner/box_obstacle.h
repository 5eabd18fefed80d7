#pragma once
// Something solid that is a plain box on the ground.
#include "engine/geometry/box_collider.h"
#include "engine/objects/scene_object.h"
#include "runner/track/obstacles/collidable_object.h"

namespace game {

template <class T = CollidableObject>
T& MakeBoxObstacle(engine::Vec3 nearMiddle, engine::Vec3 size) {
  engine::SceneObject& node = engine::NewObject("obstacle");
  node.SetPosition(nearMiddle);
  auto& collider = node.Add<engine::BoxCollider>();
  collider.Center = {0, size.y / 2, size.z / 2};
  collider.Size = size;
  T& obstacle = node.Add<T>();
  obstacle.Colliders = {&collider};
  obstacle.ObstacleSize = size;
  return obstacle;
}

}  // namespace game
