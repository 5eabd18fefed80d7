#include "runner/core/collision/collision_cache.h"

#include <limits>

#include "engine/geometry/box_collider.h"
#include "runner/track/obstacles/collidable_object.h"

namespace game {

using namespace engine;

namespace {

constexpr float kMargin = 0.02f;  // between the box and what stops it
constexpr float kSmallestMove = 1e-6f;
constexpr float kJumpOverDepth = 6;  // how far below the hero an obstacle counts as jumped over

// Most of what is near lies beside or behind the way: that is seen from the bounds alone.
bool OutOfReach(const Bounds& path, const Bounds& other) {
  Vec3 apart = glm::abs(path.center - other.center) - path.extents - other.extents;
  return apart.z > 0 || apart.x > 0 || apart.y > 0;
}

Bounds PathOf(const Box& moving, Vec3 way) {
  return {moving.center + way * 0.5f, moving.halfSize + glm::abs(way) * 0.5f + Vec3(1e-3f)};
}

}  // namespace

void ColliderCache::Add(CollidableObject& object, BoxCollider& collider) {
  Box box = collider.WorldBox();
  Entries.push_back({&object, &collider, box, box.WorldBounds()});
}

bool ColliderCache::Collide(const Box& moving, Vec3 direction, float length, CollideHitInfo& info,
                            const OnCollideDelegate& onCollide) {
  info = {};
  info.Distance = length;
  const Bounds path = PathOf(moving, direction * length);
  Hit closest;
  const Entry* hitEntry = nullptr;
  for (size_t i = 0; i < Entries.size(); ++i) {
    const Entry& entry = Entries[i];
    if (OutOfReach(path, entry.bounds) || !entry.object || !entry.collider) continue;
    std::optional<Hit> hit = SweepBox(moving, direction, length, entry.box);
    if (!hit) continue;
    if (onCollide && !onCollide(*entry.object, entry.collider.Get(), *hit, moving.center, direction,
                                CollideDelegateType::AnyContact)) {
      continue;
    }
    if (hit->distance >= info.Distance) continue;
    info.Distance = hit->distance;
    closest = *hit;
    hitEntry = &entry;
  }
  if (!hitEntry) return false;
  info.collidableObject = hitEntry->object;
  info.Collider = hitEntry->collider;
  if (onCollide && info.collidableObject) {
    onCollide(*info.collidableObject, info.Collider.Get(), closest, moving.center, direction,
              CollideDelegateType::ClosestContact);
  }
  info.Position = closest.point;
  info.Normal = closest.normal;
  return true;
}

int ColliderCache::CollideMove(Vec3& center, Vec3 previous, Vec3 halfSize, CollideHitInfo& first,
                               CollideHitInfo& current, const OnCollideDelegate& onCollide, int mostContacts) {
  first = current = {};
  Vec3 wanted = center;
  const Vec3 start = Normalized(wanted - previous);
  int contacts = 0;
  while (contacts < mostContacts) {
    float distance = glm::distance(wanted, previous);
    if (distance <= kSmallestMove) break;
    Vec3 direction = (wanted - previous) / distance;
    if (glm::dot(direction, start) <= 0) break;  // it would slide back
    if (!Collide({previous, halfSize}, direction, distance + kMargin, current, onCollide)) {
      center = wanted;
      break;
    }
    float advance = std::max(0.0f, current.Distance - kMargin);
    previous += direction * advance;
    center = previous;
    if (onCollide && current.collidableObject) {
      Hit hit{current.Distance, current.Position, current.Normal};
      onCollide(*current.collidableObject, nullptr, hit, previous, direction, CollideDelegateType::Resolve);
      current.Normal = hit.normal;
    }
    first = current;
    ++contacts;
    Vec3 along = direction - current.Normal * glm::dot(direction, current.Normal);
    wanted = previous + along * (distance - advance);
  }
  return contacts;
}

bool ColliderCache::Raycast(Vec3 origin, Vec3 direction, float length, Vec3& point, CollidableObject*& object) const {
  float best = std::numeric_limits<float>::max();
  object = nullptr;
  point = Vec3(0);
  for (size_t i = Entries.size(); i-- > 0;) {
    std::optional<Hit> hit = RayHitsBox(origin, direction, length, Entries[i].box);
    if (!hit || hit->distance >= best || !Entries[i].object) continue;
    best = hit->distance;
    point = hit->point;
    object = Entries[i].object.Get();
  }
  return object != nullptr;
}

void ColliderCache::TryAddObstacleToSet(Vec3 position, Vec3 halfSize, std::vector<Ref<CollidableObject>>& set) const {
  const Box probe{position, halfSize};
  const Bounds path = PathOf(probe, Vec3(0, -kJumpOverDepth, 0));
  for (const Entry& entry : Entries) {
    if (OutOfReach(path, entry.bounds) || !entry.object) continue;
    const CollidableObject& object = *entry.object;
    if (object.CollidableType == CollidableTypes::Indestructible || object.CollidableType == CollidableTypes::Rooftop)
      continue;
    if (object.ObstacleSize.z > 2 && object.ObstacleSize.y > 1) continue;
    if (std::find(set.begin(), set.end(), entry.object) != set.end()) continue;
    if (SweepBox(probe, -kUp, kJumpOverDepth, entry.box)) set.push_back(entry.object);
  }
}

}  // namespace game
