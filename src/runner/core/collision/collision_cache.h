#pragma once
// What the hero's box can touch during one move, and how a box slides along it.
#include <vector>

#include "engine/geometry/physics.h"
#include "engine/objects/delegate.h"
#include "runner/core/enums.h"
#include "runner/core/non_reallocating_list.h"

namespace engine {
class BoxCollider;
}

namespace game {

class CollidableObject;
class PlaceableObject;

// How a move was stopped.
ENUM(CollideType, None, Side, Front, SlideSide, ClipUp, ClipFront, ClipSideLeft, ClipSideRight, ClipSideStep)

// When a contact filter is asked: about every hit, the closest one, and the one that a move was stopped at.
ENUM(CollideDelegateType, AnyContact, ClosestContact, Resolve)

// May change the hit; its answer counts for AnyContact alone.
using OnCollideDelegate =
    engine::Delegate<bool(CollidableObject& object, engine::BoxCollider* collider, engine::Hit& hit,
                          engine::Vec3 position, engine::Vec3 direction, CollideDelegateType type)>;

struct CollideHitInfo {
  engine::Vec3 Position{0}, Normal{0};
  float Distance = 0;
  engine::Ref<CollidableObject> collidableObject;
  engine::Ref<engine::BoxCollider> Collider;
};

// Colliders with their places as the move finds them.
class ColliderCache {
 public:
  struct Entry {
    engine::Ref<CollidableObject> object;
    engine::Ref<engine::BoxCollider> collider;
    engine::Box box;
    engine::Bounds bounds;
  };

  void Clear() { Entries.clear(); }
  void Add(CollidableObject& object, engine::BoxCollider& collider);

  // The closest hit of a box moved along a unit direction.
  bool Collide(const engine::Box& moving, engine::Vec3 direction, float length, CollideHitInfo& info,
               const OnCollideDelegate& onCollide);
  // Moves from `previous` towards `center`, stops a little before what is in the way and slides along it, at most so
  // many times. Returns how often it was stopped; `center` becomes where it arrives, `first` the last contact.
  int CollideMove(engine::Vec3& center, engine::Vec3 previous, engine::Vec3 halfSize, CollideHitInfo& first,
                  CollideHitInfo& current, const OnCollideDelegate& onCollide, int mostContacts);

  bool Raycast(engine::Vec3 origin, engine::Vec3 direction, float length, engine::Vec3& point,
               CollidableObject*& object) const;
  // Those below the box that can be jumped over.
  void TryAddObstacleToSet(engine::Vec3 position, engine::Vec3 halfSize,
                           std::vector<engine::Ref<CollidableObject>>& set) const;

  NonReallocatingList<Entry> Entries{100};
};

}  // namespace game
