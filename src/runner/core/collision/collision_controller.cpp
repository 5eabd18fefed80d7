/*
 * Moves the hero's box through one step of his run and tells how it was stopped. Collide sorts the
 * colliders of the given objects into a solid and a trigger list; then Rise, GoForward, PassBy or
 * GoSideways, and Settle each go on from the place in Way that the one before left. Their slides
 * share two hit infos, so a contact that counts is copied into Move before the next slide. At the
 * end TestTriggers sweeps the box through the trigger list and compares with the last test. Ground
 * queries see the solid list as Initialize last filled it.
 */
#include "runner/core/collision/collision_controller.h"

#include "engine/geometry/box_collider.h"
#include "engine/objects/scene_object.h"
#include "runner/track/obstacles/collidable_object.h"

namespace game {

using namespace engine;

CLASS(CollisionController);

namespace {

constexpr float kThreshold = 0.0001f;
// Compared with the normal's y without its sign: a ramp of 45 degrees has about 0.71 and carries
// him, an upright wall has 0 and stops him.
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
    if (!active || !active->Class().IsA(engine::ClassOf<CollidableObject>())) continue;
    auto& object = static_cast<CollidableObject&>(*active);
    ObstacleCollisionConfig config = object.CollisionConfig();
    bool both = config == ObstacleCollisionConfig::TriggerAndCollision;
    for (const Ref<BoxCollider>& collider : object.Colliders) {
      if (!collider || !collider->Enabled() || !collider->Node().Active()) continue;  // what is hidden isn't there
      bool trigger = both ? collider->IsTrigger : config == ObstacleCollisionConfig::Trigger;
      if (config == ObstacleCollisionConfig::None) continue;
      (trigger ? TriggerColliderCache : CollidableColliderCache).Add(object, *collider);
    }
  }
}

// Takes in center the place to reach and gives back the place reached. The hit infos tell of this
// slide only if the result is above 0.
int CollisionController::Slide(Vec3& center, Vec3 from, int mostContacts) {
  return CollidableColliderCache.CollideMove(center, from, BoxExtents, FirstCollideHitInfo, CurrentCollideHitInfo,
                                             OnCollideInternalInstance, mostContacts);
}

// Asks for a contact first, for without one FirstCollideHitInfo may still be from an earlier
// slide. False doesn't mean a free way: he may have met a ramp, and center is the place reached in
// either case.
bool CollisionController::HitsWall(Vec3& center, Vec3 from, int mostContacts) {
  return Slide(center, from, mostContacts) > 0 && std::fabs(FirstCollideHitInfo.Normal.y) < kWallNormal;
}

// What the steps of one move hand on to one another. Places are those of the middle of the hero's box.
struct CollisionController::Way {
  Move& move;
  Vec3 start, wanted, change;
  float targetX;  // the x of the lane that he changes to
  Vec3 center;    // the place that he has reached so far
  CollideType type = CollideType::None;
  bool stoppedInFront = false;
  // stepCorrection is how far a lift over a step must still be taken back, -0.4 after one lift
  // with the default MaxStepHeight. Settle turns it into minus the height really gained.
  float stepCorrection = 0, sideCorrection = 0;
};

CollideType CollisionController::Collide(ActiveObjects activeObjects, Move& move, const OnCollideDelegate& onCollide) {
  Initialize(activeObjects);
  const Vec3 start = move.previousPosition + BoxOffset, wanted = move.position + BoxOffset;
  Way way{move, start, wanted, wanted - start, move.targetPosition.x + BoxOffset.x, start};
  move.lastSafePosition = start;
  LastCollidableObjectHit = nullptr;
  // Must be in place before the first slide, for OnCollideCallback passes its questions on to it.
  OnCollideExternalInstance = onCollide;

  if (way.change.y > kThreshold) Rise(way);
  if (std::fabs(way.change.z) > kThreshold) GoForward(way);
  if (std::fabs(way.change.x) > kThreshold) {
    // A ramp can stop him in front without setting a type; he then goes sideways as usual.
    if (way.stoppedInFront && way.type != CollideType::None)
      PassBy(way);
    else
      GoSideways(way);
  }
  LastGroundCollidableObjectHit = nullptr;
  move.onGround = false;
  // A hero who only rises skips Settle and stays off the ground. One lifted over a step goes
  // through it even while rising, since the lift has to be taken back.
  const bool onlyRises = way.change.y > kThreshold && std::fabs(way.stepCorrection) <= kThreshold;
  if (!onlyRises) Settle(way);

  if (way.type != CollideType::None) move.offset += Vec3(way.sideCorrection, way.stepCorrection, 0);
  move.position = way.center - BoxOffset;
  move.lastSafePosition -= BoxOffset;
  TestTriggers(move.triggerCenterPosition + BoxOffset, way.center);
  return way.type;
}

void CollisionController::Rise(Way& way) {
  Vec3 end = way.center + Vec3(0, way.change.y, 0);
  if (Slide(end, way.center) > 0) {
    way.type = CollideType::ClipUp;
    way.move.hit = CurrentCollideHitInfo;
  }
  way.center = way.move.lastSafePosition = end;
}

// Over small steps.
void CollisionController::GoForward(Way& way) {
  Vec3 end = way.center + Vec3(0, 0, way.change.z);
  way.stoppedInFront = Slide(end, way.center) > 0;
  if (way.stoppedInFront) {
    way.move.hit = CurrentCollideHitInfo;
    if (std::fabs(FirstCollideHitInfo.Normal.y) < kWallNormal) way.type = CollideType::ClipFront;
  }
  // The last safe place is the one before any lift; steps aside don't change it.
  way.center = way.move.lastSafePosition = end;
  if (!way.stoppedInFront) return;
  // The second try starts one step higher, where he was stopped, and aims at the wanted z. With
  // MaxStepHeight 0.4 he gets over a box 0.3 high; one 0.6 high stops him again, and he stays
  // below as Front. Ten contacts let him go on along slopes.
  Vec3 above(way.center.x, way.center.y + MaxStepHeight, way.wanted.z);
  if (HitsWall(above, way.center + Vec3(0, MaxStepHeight, 0), 10)) {
    way.type = CollideType::Front;
    way.move.hit = CurrentCollideHitInfo;
  } else {
    way.center = above;
    way.stepCorrection = -MaxStepHeight;
  }
}

// Past what stopped him: aside to the lane that he changes to, then on.
void CollisionController::PassBy(Way& way) {
  Vec3 aside(way.targetX, way.center.y, way.center.z);
  // With the way aside blocked too, he stays where GoForward left him and sideCorrection stays 0.
  if (HitsWall(aside, way.center)) {
    if (way.type != CollideType::Front) way.type = CollideType::Side;
    way.move.hit = CurrentCollideHitInfo;
    return;
  }
  Vec3 onwards(aside.x, aside.y, way.wanted.z);
  if (HitsWall(onwards, aside)) {
    way.type = CollideType::Front;
    way.move.hit = CurrentCollideHitInfo;
  } else if (way.type == CollideType::Front) {
    // Front from GoForward means that the step was too high, so only going aside got him past. In
    // the other case he had already been lifted over it.
    way.type = way.targetX > way.start.x ? CollideType::ClipSideRight : CollideType::ClipSideLeft;
  } else {
    way.type = CollideType::SlideSide;
  }
  // Needs the old center, so it comes before center is set: from x 0 to a lane at 1.5 it gives
  // -1.5.
  way.sideCorrection = way.center.x - aside.x;
  way.center = onwards;
}

// Over small steps.
void CollisionController::GoSideways(Way& way) {
  Vec3 end = way.center + Vec3(way.change.x, 0, 0);
  if (HitsWall(end, way.center)) {
    way.type = CollideType::Side;
    way.move.hit = CurrentCollideHitInfo;
    // If he was stopped in front, GoForward has already lifted him by a step, and he isn't lifted
    // twice.
    if (!way.stoppedInFront) {
      Vec3 above(way.wanted.x, way.center.y + MaxStepHeight, way.center.z);
      if (HitsWall(above, way.center + Vec3(0, MaxStepHeight, 0))) {
        way.move.hit = CurrentCollideHitInfo;
      } else {
        way.type = CollideType::ClipSideStep;
        way.stepCorrection -= MaxStepHeight;
      }
      end = above;
    }
  }
  way.center = end;
}

// Down onto what lies below.
void CollisionController::Settle(Way& way) {
  // Cleared so that a wall from an earlier slide isn't taken for the ground when nothing is met
  // below.
  FirstCollideHitInfo = {};
  Vec3 end = way.center + Vec3(0, way.change.y + way.stepCorrection, 0);
  way.move.onGround = Slide(end, way.center) > 0;
  // The middle of the box at BoxOffset.y means a position with y 0. The floor holds him even where
  // the slide met nothing; LastGroundCollidableObjectHit is then null.
  if (end.y <= BoxOffset.y) {  // the floor of the track
    end.y = BoxOffset.y;
    way.move.onGround = true;
  }
  LastGroundCollidableObjectHit = FirstCollideHitInfo.collidableObject;
  way.move.isOnRamp =
      LastGroundCollidableObjectHit && LastGroundCollidableObjectHit->CollidableType == CollidableTypes::Ramp;
  // Lifted from 0.5 to 0.9 and settled at 0.8, he has -0.4 + 0.9 - 0.8 = -0.3, minus the height
  // gained. A plain fall would give more than 0 and is cut to 0.
  way.stepCorrection = std::min(0.0f, way.stepCorrection + way.center.y - end.y);
  way.center = end;
}

void CollisionController::TestTriggers(Vec3 from, Vec3 to) {
  float length = glm::distance(from, to);
  // A hero who hardly moved gives no direction and would mean dividing by about 0, so kForward
  // stands in.
  Vec3 direction = length > 1e-6f ? (to - from) / length : kForward;
  TriggerColliderCache.Collide({from, BoxExtents}, direction, length, CurrentCollideHitInfo,
                               OnTriggerCollideInternalInstance);
  // By index: who is left may end the run, which empties the lists.
  for (size_t i = 0; i < EnteredCollidableObjectsInPreviousTest.size(); ++i) {
    // A copy, since a handler may empty the list that it comes from.
    Ref<CollidableObject> object = EnteredCollidableObjectsInPreviousTest[i];
    if (object && !EnteredCollidableObjects.Contains(object)) object->OnCustomTriggerExit();
    // An object touched with two colliders before and with one now hears OnCustomColliderExit
    // once, but no OnCustomTriggerExit. It is checked again in each round, as a handler may have
    // removed it.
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
  // The caller's filter sees the normal as corrected above; a hit that it refuses isn't noted as
  // LastCollidableObjectHit.
  if (OnCollideExternalInstance && !OnCollideExternalInstance(object, collider, hit, position, direction, type))
    return false;
  if (type == CollideDelegateType::Resolve && !LastCollidableObjectHit) LastCollidableObjectHit = &object;
  return true;
}

bool CollisionController::OnTriggerCollideCallback(CollidableObject& object, BoxCollider* collider, Hit&, Vec3, Vec3,
                                                   CollideDelegateType type) {
  // The same contact may be asked about again as the closest one; answering only AnyContact keeps
  // it from being told twice.
  if (type != CollideDelegateType::AnyContact) return false;
  Ref<CollidableObject> entered(&object);
  Ref<BoxCollider> touched(collider);
  if (EnteredCollidableObjectsInPreviousTest.Contains(entered)) {
    object.OnCustomTriggerStay();
  } else {
    // Listed before its handler runs, so that a second collider of the same object in this test
    // brings OnCustomTriggerStay and not another enter.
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

// The given objects replace those of the last move for later calls of RaycastCollidableObjects
// too.
bool CollisionController::FindGroundPosition(Vec3& toPosition, bool withBoxExtents, ActiveObjects activeObjects) {
  Initialize(activeObjects);
  return FindGroundPosition(toPosition, withBoxExtents);
}

bool CollisionController::RaycastCollidableObjects(Vec3 origin, Vec3 direction, float distance, Vec3& point,
                                                   CollidableObject*& object) const {
  return CollidableColliderCache.Raycast(origin, direction, distance, point, object);
}

// Goes through the objects themselves and leaves both lists as they are; disabled colliders count
// as well.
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
  // A copy, because a handler may change the list during the loop. The lists are emptied last, as
  // the one of colliders still decides who hears OnCustomColliderExit.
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
