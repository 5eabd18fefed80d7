// Obstacles that powers and hits clear away. Each way of clearing reaches another region around its position.
#include "engine/objects/scene_object.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/placed_objects.h"
#include "runner/core/runner_events.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/track/obstacles/obstacle_group.h"

namespace game {

using engine::Vec3;
using Type = ClearType;

namespace {

constexpr int Bits(std::initializer_list<Type> types) {
  int bits = 0;
  for (Type type : types) bits |= 1 << int(type);
  return bits;
}
constexpr bool Is(Type type, int bits) { return bits >> int(type) & 1; }

constexpr int kKeepsItsX = Bits({Type::RaccoonPushback, Type::MadScientistProjectile});  // others are at the hero's
constexpr int kSoft = Bits({Type::Shockwave, Type::SuperjumpSmash});                     // only at their own height
constexpr int kSingleLane =
    Bits({Type::SnowballHit, Type::MadScientistProjectile, Type::RaccoonPushback, Type::TeamworkFriendBlast});
constexpr int kTillEnd =
    Bits({Type::SuperpowerBlast, Type::LaneClearBlast, Type::TeamworkFriendBlast, Type::Superjump});
constexpr int kWave = Bits({Type::Shield, Type::SaveMe});  // goes ahead of him for some way, and ends anywhere
constexpr int kBlast = Bits({Type::Shield, Type::Shockwave, Type::SaveMe, Type::SuperjumpSmash, Type::SuperpowerBlast,
                             Type::LaneClearBlast, Type::TeamworkFriendBlast, Type::Superjump});  // reach 1 ahead

// What is hidden, such as the gold that waits for its switch, isn't there.
bool IsThere(const PlaceableObject& object) {
  return object.Class().IsA(engine::ClassOf<CollidableObject>()) && object.Node().Active();
}

bool IsWayUp(const CollidableObject& object) {
  return object.CollidableType == CollidableTypes::Ramp || object.CollidableType == CollidableTypes::Climb;
}

// Cheap, and true for most: some things clear around themselves in every frame. It allows for any rotation.
bool IsOutOfReach(const PlaceableObject& object, float z, float clearDistance) {
  const float reach = object.ObstacleSize.x + object.ObstacleSize.z + std::max(clearDistance, 1.0f);
  return std::abs(object.Node().Position().z - z) > reach;
}

// How an object's footprint lies to a clear.
struct Region {
  bool inBlock;  // it begins before the level block ends
  bool inX, inZ;
};

Region RegionOf(const CollidableObject& object, Vec3 clearPosition, float clearDistance, Type type, float blockEnd) {
  const engine::SceneObject& node = object.Node();
  const Vec3 place = node.Position(), size = object.ObstacleSize;
  const Vec3 right = node.Right() * (node.LocalEuler().y >= 180 ? -0.5f : 0.5f) * size.x;
  const Vec3 a = place - right, b = place + node.Forward() * size.z + right;
  const Vec3 from = glm::min(a, b), to = glm::max(a, b);
  const float ahead = Is(type, kBlast) ? 1 : clearDistance;
  return {from.z < blockEnd, from.x < clearPosition.x && clearPosition.x < to.x,
          to.z >= clearPosition.z - clearDistance && from.z <= clearPosition.z + ahead};
}

}  // namespace

void PlacedObjects::ClearObstacles(float clearDistance, ClearType type, bool& stopClear, Vec3 clearPosition,
                                   bool clearLane, float despawnDelay) {
  if (!Is(type, kKeepsItsX)) clearPosition.x = hero_->WorldSpacePosition.x;
  for (Placeables* list : {&NearObstacles, &LowFarAwayObjects})
    if (!stopClear) ClearIn(*list, clearPosition, stopClear, clearDistance, clearLane, type, despawnDelay);
}

void PlacedObjects::ClearIn(Placeables& list, Vec3 clearPosition, bool& stopClear, float clearDistance, bool clearLane,
                            ClearType type, float despawnDelay) {
  const bool onRoof = hero_->RooftopHeight > 0;
  LevelBlockBehaviour* block = ActiveLevelBlockBehaviour.Get();
  if (block->Next() && clearPosition.z > block->EndPosition.z) block = block->Next();
  for (size_t i = 0; i < list.size() && !stopClear; ++i) {
    if (!clearLane && IsOutOfReach(*list[i], clearPosition.z, clearDistance)) continue;
    if (!IsThere(*list[i])) continue;
    CollidableObject& object = static_cast<CollidableObject&>(*list[i]);
    if (object.Cleared || !object.CanClear(type)) continue;
    if (!TryRemoveObstacle(object, clearPosition, clearDistance, stopClear, block, onRoof, type, clearLane)) continue;
    object.HandleClear(type, clearPosition);
    RunnerEvents::Instance().OnPlaceableObjectCleared(object, type);
    if (!object.CanDespawnOnClearType(type)) continue;
    ClearRopeBehind(object);
    if (Is(type, kWave) && IsWayUp(object)) ClearDecksBehind(object, type);
    if (despawnDelay > 0 && object.CanDelayDespawn())
      DespawnLater(object, despawnDelay);
    else
      RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(object);
  }
}

// Nobody gets onto a rope without its ramp: it would only be in the way.
void PlacedObjects::ClearRopeBehind(const CollidableObject& ramp) {
  auto* group = dynamic_cast<ObstacleGroup*>(ramp.ParentPlaceable.Get());
  if (group && group->HoldsRope() && !hero_->IsSliding())
    RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(*group);
}

// Likewise the rest of a row of decks, also behind a gap that he leaps. What stood on them comes down to the road.
void PlacedObjects::ClearDecksBehind(const CollidableObject& cleared, ClearType type) {
  constexpr float kTolerance = 0.2f, kWidestGap = 4;
  LowerWhatStandsOn(cleared);
  const Vec3 end = cleared.Node().Position() + Vec3(0, 0, cleared.ObstacleSize.z);
  for (Placeables* list : {&NearObstacles, &LowFarAwayObjects}) {
    for (size_t i = 0; i < list->size(); ++i) {
      if (!IsThere(*(*list)[i])) continue;
      auto& next = static_cast<CollidableObject&>(*(*list)[i]);
      const Vec3 gap = next.Node().Position() - end;
      const bool goesOn = std::abs(gap.x) <= kTolerance && gap.z >= -kTolerance && gap.z <= kWidestGap + kTolerance;
      if (next.Cleared || next.CollidableType != CollidableTypes::Climb || !goesOn) continue;
      next.HandleClear(type, next.Node().Position());
      RunnerEvents::Instance().OnPlaceableObjectCleared(next, type);
      RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(next);
      ClearDecksBehind(next, type);
    }
  }
}

void PlacedObjects::LowerWhatStandsOn(const CollidableObject& deck) {
  const Vec3 from = deck.Node().Position(), size = deck.ObstacleSize;
  for (Placeables* list : {&NearObstacles, &LowFarAwayObjects}) {
    for (size_t i = 0; i < list->size(); ++i) {
      engine::SceneObject& node = (*list)[i]->Node();
      const Vec3 at = node.Position();
      if (std::abs(at.x - from.x) < size.x / 2 && at.z >= from.z && at.z < from.z + size.z &&
          at.y >= from.y + size.y * 0.8f)
        node.SetPosition(at - Vec3(0, size.y, 0));
    }
  }
}

bool PlacedObjects::TryRemoveObstacle(CollidableObject& object, Vec3 clearPosition, float clearDistance,
                                      bool& shouldStopClear, LevelBlockBehaviour* block, bool onRoof,
                                      ClearType clearType, bool clearLane) {
  const Region at = RegionOf(object, clearPosition, clearDistance, clearType, block->EndPosition.z);
  if (!at.inBlock) return false;
  const bool isRamp = object.CollidableType == CollidableTypes::Ramp, soft = Is(clearType, kSoft);
  if (at.inZ) {
    const bool isPlank = object.CollidableType == CollidableTypes::Climb;  // over a gap between two roofs
    if ((isRamp || isPlank) && !soft && onRoof) return false;
    if (Is(clearType, kSingleLane) && !at.inX) return false;
    const float y = object.Node().Position().y;
    return !soft || (y <= clearPosition.y + 0.5f && y + object.ObstacleSize.y >= clearPosition.y - 0.5f);
  }
  if (!clearLane || !Is(clearType, kTillEnd) || !at.inX) return false;
  if (Is(clearType, kBlast) && isRamp) {
    shouldStopClear = true;
    return false;
  }
  block->MarkLevelBlockLaneAsCleared(*block->LevelBlock, clearPosition, clearType);
  return true;
}

// --- who clears ---

// The distance that a hero who runs at 24 needs; a slower one needs less.
float PlacedObjects::AtSpeed(float distance) const { return hero_->RunningSpeed * distance / 24; }

void PlacedObjects::ClearAt(Vec3 position, float distance, ClearType type, bool lane) {
  bool stop = false;
  ClearObstacles(distance, type, stop, position, lane, 0);
}

void PlacedObjects::ClearObstaclesWithRaccoon(Vec3 raccoonPosition, bool finalSmash) {
  ClearAt(raccoonPosition, finalSmash ? 4 : 2, finalSmash ? Type::RaccoonSmash : Type::RaccoonPushback);
}

void PlacedObjects::ClearObstaclesWithTeamworkFriend(Vec3 friendPosition, bool clearTillEndOfLane) {
  ClearAt(friendPosition, AtSpeed(3.5f), clearTillEndOfLane ? Type::TeamworkFriendBlast : Type::TeamworkFriendHit,
          clearTillEndOfLane);
}

void PlacedObjects::ClearObstaclesWithMoveingObj(float clearDistance, Vec3 position, ClearType type) {
  ClearAt(position, clearDistance, type);
}

void PlacedObjects::ClearObstaclesWithSuperpowerHit(Vec3 position) {
  ClearAt(position, AtSpeed(3.5f), Type::SuperpowerHit);
}

void PlacedObjects::ClearObstaclesWithPowerHit(Vec3 position) {
  ClearAt(position, AtSpeed(13.5f), Type::SuperpowerHit);
}

void PlacedObjects::ClearObstaclesWithSnowballHit() { ClearObstaclesDisHit(AtSpeed(2)); }

void PlacedObjects::ClearObstaclesDisHit(float clearDistance) {
  ClearAt(hero_->WorldSpacePosition, clearDistance, Type::SnowballHit);
}

void PlacedObjects::ClearObstaclesByScientistProjectile(Vec3 projectilePosition) {
  ClearAt(projectilePosition, 2, Type::MadScientistProjectile);
}

// --- all at once ---

bool PlacedObjects::TryForceRemoveObstacle(PlaceableObject& object, const ForcedClear& what) {
  constexpr Type kType = Type::LaneClearBlast;
  if (!IsThere(object)) return false;
  auto& obstacle = static_cast<CollidableObject&>(object);
  if (what.untilLevelBlockEnd) {
    const Region at = RegionOf(obstacle, hero_->WorldSpacePosition, 1, kType, ActiveLevelBlockBehaviour->EndPosition.z);
    if (!at.inBlock || (what.onlyOnLane && !at.inX)) return false;
  } else if (what.onlyOnLane) {
    return false;
  }
  if (!obstacle.CanClear(kType)) return false;
  if (what.withVFX) obstacle.HandleClear(kType, obstacle.Node().Position());
  return true;
}

void PlacedObjects::ClearAllNearAndFarObstacles(const ForcedClear& what) {
  for (Placeables* list : {&LowFarAwayObjects, &NearObstacles}) {
    for (size_t i = list->size(); i-- > 0;) {
      PlaceableObject& object = *(*list)[i];
      if (what.includeNonCollidables || TryForceRemoveObstacle(object, what))
        RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(object);
    }
  }
}

// The same lane, not beyond either end of it, and on its upper part.
PlaceableObject* PlacedObjects::GetPlaceableObjectOnObject(const PlaceableObject& hitObject) const {
  constexpr float kTolerance = 0.2f;
  const Vec3 hit = hitObject.Node().Position(), hitSize = hitObject.ObstacleSize;
  for (const Placeables* list : {&LowFarAwayObjects, &NearObstacles}) {
    for (const auto& object : *list) {
      const Vec3 place = object->Node().Position();
      if (hit.z + hitSize.z - place.z - object->ObstacleSize.z > -kTolerance && place.z - hit.z > -kTolerance &&
          std::abs(place.x - hit.x) < kTolerance && hit.y + 0.8f * hitSize.y <= place.y) {
        return object.Get();
      }
    }
  }
  return nullptr;
}

}  // namespace game
