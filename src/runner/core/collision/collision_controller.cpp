#include "runner/core/collision/collision_controller.h"

#include "engine/geometry/box_collider.h"
#include "engine/objects/scene_object.h"
#include "runner/track/obstacles/collidable_object.h"

namespace game {

using namespace engine;

CLASS(CollisionController);

namespace {

constexpr float kThreshold = 0.0001f;
constexpr float kWallNormal = 0.2f;  // a steeper surface stops the hero, others carry him
constexpr float kGroundSearch = 30;

}  // namespace

CollisionController::CollisionController()
    : OnCollideInternalInstance(this, &CollisionController::OnCollideCallback),
      OnTriggerCollideInternalInstance(this, &CollisionController::OnTriggerCollideCallback) {}

void CollisionController::Describe(Fields& f) {
  Component::Describe(f);
  f("MaxStepHeight", MaxStepHeight)("BoxExtents", BoxExtents)("BoxOffset", BoxOffset);
}

// An object that is only a trigger or only solid is so with all its colliders; one that is both splits them by their
// own flag.
void CollisionController::Initialize(ActiveObjects activeObjects) {
  TriggerColliderCache.Clear();
  CollidableColliderCache.Clear();
  for (const Ref<PlaceableObject>& active : activeObjects) {
    auto* object = dynamic_cast<CollidableObject*>(active.Get());
    if (!object) continue;
    ObstacleCollisionConfig config = object->CollisionConfig();
    bool both = config == ObstacleCollisionConfig::TriggerAndCollision;
    for (const Ref<BoxCollider>& collider : object->Colliders) {
      if (!collider || !collider->Enabled() || !collider->Node().Active()) continue;  // what is hidden isn't there
      bool trigger = both ? collider->IsTrigger : config == ObstacleCollisionConfig::Trigger;
      if (config == ObstacleCollisionConfig::None) continue;
      (trigger ? TriggerColliderCache : CollidableColliderCache).Add(*object, *collider);
    }
  }
}

int CollisionController::Slide(Vec3& center, Vec3 from, int mostContacts) {
  return CollidableColliderCache.CollideMove(center, from, BoxExtents, FirstCollideHitInfo, CurrentCollideHitInfo,
                                             OnCollideInternalInstance, mostContacts);
}

bool CollisionController::HitsWall(Vec3& center, Vec3 from, int mostContacts) {
  return Slide(center, from, mostContacts) > 0 && std::fabs(FirstCollideHitInfo.Normal.y) < kWallNormal;
}

CollideType CollisionController::Collide(ActiveObjects activeObjects, Move& move, const OnCollideDelegate& onCollide) {
  Initialize(activeObjects);
  const Vec3 start = move.previousPosition + BoxOffset, wanted = move.position + BoxOffset, change = wanted - start;
  const float targetX = move.targetPosition.x + BoxOffset.x;
  const Vec3 step(0, MaxStepHeight, 0);
  Vec3 center = start;
  move.lastSafePosition = start;
  LastCollidableObjectHit = nullptr;
  OnCollideExternalInstance = onCollide;
  CollideType type = CollideType::None;
  bool onGround = false;
  float stepCorrection = 0, sideCorrection = 0;

  if (change.y > kThreshold) {  // rise
    Vec3 end = center + Vec3(0, change.y, 0);
    if (Slide(end, center) > 0) {
      type = CollideType::ClipUp;
      move.hit = CurrentCollideHitInfo;
    }
    center = move.lastSafePosition = end;
  }

  bool stoppedInFront = false;
  if (std::fabs(change.z) > kThreshold) {  // forward, over small steps
    Vec3 end = center + Vec3(0, 0, change.z);
    stoppedInFront = Slide(end, center) > 0;
    if (stoppedInFront) {
      move.hit = CurrentCollideHitInfo;
      if (std::fabs(FirstCollideHitInfo.Normal.y) < kWallNormal) type = CollideType::ClipFront;
    }
    center = move.lastSafePosition = end;
    if (stoppedInFront) {
      Vec3 above(center.x, center.y + MaxStepHeight, wanted.z);
      if (HitsWall(above, center + step, 10)) {
        type = CollideType::Front;
        move.hit = CurrentCollideHitInfo;
      } else {
        center = above;
        stepCorrection = -MaxStepHeight;
      }
    }
  }

  if (std::fabs(change.x) > kThreshold) {
    if (stoppedInFront && type != CollideType::None) {  // aside towards the lane, then on
      Vec3 aside(targetX, center.y, center.z);
      if (HitsWall(aside, center)) {
        if (type != CollideType::Front) type = CollideType::Side;
        move.hit = CurrentCollideHitInfo;
      } else {
        Vec3 onwards(aside.x, aside.y, wanted.z);
        if (HitsWall(onwards, aside)) {
          type = CollideType::Front;
          move.hit = CurrentCollideHitInfo;
        } else if (type == CollideType::Front) {
          type = targetX > start.x ? CollideType::ClipSideRight : CollideType::ClipSideLeft;
        } else {
          type = CollideType::SlideSide;
        }
        sideCorrection = center.x - aside.x;
        center = onwards;
      }
    } else {  // sideways, over small steps
      Vec3 end = center + Vec3(change.x, 0, 0);
      if (HitsWall(end, center)) {
        type = CollideType::Side;
        move.hit = CurrentCollideHitInfo;
        if (!stoppedInFront) {
          Vec3 above(wanted.x, center.y + MaxStepHeight, center.z);
          if (HitsWall(above, center + step)) {
            move.hit = CurrentCollideHitInfo;
          } else {
            type = CollideType::ClipSideStep;
            stepCorrection -= MaxStepHeight;
          }
          end = above;
        }
      }
      center = end;
    }
  }

  LastGroundCollidableObjectHit = nullptr;
  bool onlyRises = change.y > kThreshold && std::fabs(stepCorrection) <= kThreshold;
  if (!onlyRises) {  // settle
    FirstCollideHitInfo = {};
    Vec3 end = center + Vec3(0, change.y + stepCorrection, 0);
    onGround = Slide(end, center) > 0;
    if (end.y <= BoxOffset.y) {  // the floor of the track
      end.y = BoxOffset.y;
      onGround = true;
    }
    LastGroundCollidableObjectHit = FirstCollideHitInfo.collidableObject;
    move.isOnRamp =
        LastGroundCollidableObjectHit && LastGroundCollidableObjectHit->CollidableType == CollidableTypes::Ramp;
    stepCorrection = std::min(0.0f, stepCorrection + center.y - end.y);
    center = end;
  }

  if (type != CollideType::None) move.offset += Vec3(sideCorrection, stepCorrection, 0);
  move.onGround = onGround;
  move.position = center - BoxOffset;
  move.lastSafePosition -= BoxOffset;
  TestTriggers(move.triggerCenterPosition + BoxOffset, center);
  return type;
}

void CollisionController::TestTriggers(Vec3 from, Vec3 to) {
  float length = glm::distance(from, to);
  Vec3 direction = length > 1e-6f ? (to - from) / length : kForward;
  TriggerColliderCache.Collide({from, BoxExtents}, direction, length, CurrentCollideHitInfo,
                               OnTriggerCollideInternalInstance);
  // By index: who is left may end the run, which empties the lists.
  for (size_t i = 0; i < EnteredCollidableObjectsInPreviousTest.size(); ++i) {
    Ref<CollidableObject> object = EnteredCollidableObjectsInPreviousTest[i];
    if (object && !EnteredCollidableObjects.Contains(object)) object->OnCustomTriggerExit();
    for (size_t j = 0; object && j < EnteredCollidersInPreviousTest.size(); ++j) {
      Ref<BoxCollider> collider = EnteredCollidersInPreviousTest[j];
      if (!collider || EnteredColliders.Contains(collider)) continue;
      auto& own = object->Colliders;
      if (std::find(own.begin(), own.end(), collider) != own.end()) object->OnCustomColliderExit();
    }
  }
  std::swap(EnteredCollidableObjects, EnteredCollidableObjectsInPreviousTest);
  std::swap(EnteredColliders, EnteredCollidersInPreviousTest);
  EnteredCollidableObjects.clear();
  EnteredColliders.clear();
}

bool CollisionController::OnCollideCallback(CollidableObject& object, BoxCollider* collider, Hit& hit, Vec3 position,
                                            Vec3 direction, CollideDelegateType type) {
  // The hero was inside already: only the way he came from leads out.
  if (type == CollideDelegateType::ClosestContact && hit.distance == 0) hit.normal = -direction;
  if (OnCollideExternalInstance && !OnCollideExternalInstance(object, collider, hit, position, direction, type))
    return false;
  if (type == CollideDelegateType::Resolve && !LastCollidableObjectHit) LastCollidableObjectHit = &object;
  return true;
}

bool CollisionController::OnTriggerCollideCallback(CollidableObject& object, BoxCollider* collider, Hit&, Vec3, Vec3,
                                                   CollideDelegateType type) {
  if (type != CollideDelegateType::AnyContact) return false;
  Ref<CollidableObject> entered(&object);
  Ref<BoxCollider> touched(collider);
  if (EnteredCollidableObjectsInPreviousTest.Contains(entered)) {
    object.OnCustomTriggerStay();
  } else {
    EnteredCollidableObjectsInPreviousTest.push_back(entered);
    object.OnCustomTriggerEnter();
  }
  if (!entered) return true;  // it went away with the contact
  if (!EnteredCollidableObjects.Contains(entered)) EnteredCollidableObjects.push_back(entered);
  if (!EnteredCollidersInPreviousTest.Contains(touched)) object.OnCustomColliderEnter();
  EnteredColliders.push_back(touched);
  return true;
}

bool CollisionController::FindGroundPosition(Vec3& toPosition, bool withBoxExtents) {
  toPosition += BoxOffset;
  if (!CollidableColliderCache.Collide({toPosition, BoxExtents}, -kUp, kGroundSearch, CurrentCollideHitInfo,
                                       OnCollideInternalInstance)) {
    return false;
  }
  toPosition = CurrentCollideHitInfo.Position;
  if (withBoxExtents) toPosition += Vec3(BoxExtents.x, BoxExtents.y, 0);
  return true;
}

bool CollisionController::FindGroundPosition(Vec3& toPosition, bool withBoxExtents, ActiveObjects activeObjects) {
  Initialize(activeObjects);
  return FindGroundPosition(toPosition, withBoxExtents);
}

bool CollisionController::RaycastCollidableObjects(Vec3 origin, Vec3 direction, float distance, Vec3& point,
                                                   CollidableObject*& object) const {
  return CollidableColliderCache.Raycast(origin, direction, distance, point, object);
}

std::optional<Hit> CollisionController::RaycastAllObstacles(ActiveObjects activeObjects, Vec3 origin, Vec3 direction,
                                                            float distance) const {
  std::optional<Hit> nearest;
  for (const Ref<PlaceableObject>& active : activeObjects) {
    auto* object = dynamic_cast<CollidableObject*>(active.Get());
    if (!object) continue;
    for (const Ref<BoxCollider>& collider : object->Colliders) {
      const std::optional<Hit> hit = RayHitsBox(origin, direction, distance, collider->WorldBox());
      if (hit && (!nearest || hit->distance < nearest->distance)) nearest = hit;
    }
  }
  return nearest;
}

void CollisionController::ClearTriggers() {
  auto objects = EnteredCollidableObjectsInPreviousTest;
  for (const Ref<CollidableObject>& object : objects) {
    if (!object) continue;
    object->OnCustomTriggerExit();
    for (const Ref<BoxCollider>& collider : object->Colliders) {
      if (EnteredCollidersInPreviousTest.Contains(collider)) object->OnCustomColliderExit();
    }
  }
  EnteredCollidableObjects.clear();
  EnteredCollidableObjectsInPreviousTest.clear();
  EnteredColliders.clear();
  EnteredCollidersInPreviousTest.clear();
}

}  // namespace game
