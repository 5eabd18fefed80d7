#pragma once
#include <span>

#include "engine/objects/component.h"
#include "runner/core/collision/collision_cache.h"

namespace game {

// What the hero bumps into. The engine solves no contacts: each step of his moves his box up, forward and sideways past
// the placed objects near him, climbs small steps, slides along walls and settles on what lies below. Triggers on the
// way hear that he enters, stays and leaves.
class CollisionController : public engine::Component {
 public:
  CollisionController();
  void Describe(engine::Fields&) override;

  struct Move {
    engine::Vec3 position{0};        // wanted; afterwards where he arrived
    engine::Vec3 targetPosition{0};  // of the lane he changes to
    engine::Vec3 previousPosition{0};
    engine::Vec3 triggerCenterPosition{0};  // triggers are looked for from here on
    engine::Vec3 lastSafePosition{0};       // out
    engine::Vec3 offset{0};                 // what steps and slides moved him by; kept from move to move
    bool onGround = false;                  // out
    bool isOnRamp = false;
    CollideHitInfo hit;  // out: the contact that counted
  };
  using ActiveObjects = std::span<const engine::Ref<PlaceableObject>>;
  CollideType Collide(ActiveObjects activeObjects, Move& move, const OnCollideDelegate& onCollide);

  // The surface at most 30 below the position. Nothing found: false, and the position stays moved by BoxOffset.
  bool FindGroundPosition(engine::Vec3& toPosition, bool withBoxExtents);  // among those of the last move
  bool FindGroundPosition(engine::Vec3& toPosition, bool withBoxExtents, ActiveObjects activeObjects);
  // The nearest solid surface that a ray meets, among those of the last move.
  bool RaycastCollidableObjects(engine::Vec3 origin, engine::Vec3 direction, float distance, engine::Vec3& point,
                                CollidableObject*& object) const;
  // The nearest point where a ray meets any of these objects, triggers too.
  std::optional<engine::Hit> RaycastAllObstacles(ActiveObjects activeObjects, engine::Vec3 origin,
                                                 engine::Vec3 direction, float distance) const;
  void ClearTriggers();  // the hero leaves all that he is in

  float MaxStepHeight = 0.4f;
  engine::Vec3 BoxExtents{0.25f, 0.5f, 0.25f};  // half the size of the hero's box
  engine::Vec3 BoxOffset{0, 0.5f, 0};           // its middle
  engine::Ref<CollidableObject> LastCollidableObjectHit, LastGroundCollidableObjectHit;
  ColliderCache TriggerColliderCache, CollidableColliderCache;

 private:
  struct Way;
  void Initialize(ActiveObjects activeObjects);
  void Rise(Way& way);
  void GoForward(Way& way);
  void PassBy(Way& way);
  void GoSideways(Way& way);
  void Settle(Way& way);
  int Slide(engine::Vec3& center, engine::Vec3 from, int mostContacts = 1);
  bool HitsWall(engine::Vec3& center, engine::Vec3 from, int mostContacts = 1);
  void TestTriggers(engine::Vec3 from, engine::Vec3 to);
  bool OnCollideCallback(CollidableObject&, engine::BoxCollider*, engine::Hit&, engine::Vec3, engine::Vec3,
                         CollideDelegateType);
  bool OnTriggerCollideCallback(CollidableObject&, engine::BoxCollider*, engine::Hit&, engine::Vec3, engine::Vec3,
                                CollideDelegateType);

  template <class T>
  using Entered = NonReallocatingList<engine::Ref<T>>;
  Entered<CollidableObject> EnteredCollidableObjects{50}, EnteredCollidableObjectsInPreviousTest{50};
  Entered<engine::BoxCollider> EnteredColliders{50}, EnteredCollidersInPreviousTest{50};
  OnCollideDelegate OnCollideInternalInstance, OnTriggerCollideInternalInstance, OnCollideExternalInstance;
  CollideHitInfo FirstCollideHitInfo, CurrentCollideHitInfo;
};

}  // namespace game
