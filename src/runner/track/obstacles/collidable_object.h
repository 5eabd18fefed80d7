#pragma once
#include "runner/track/placeable_object.h"

namespace engine {
class BoxCollider;
}

namespace game {

// A placed object that the hero can touch, and that powers can clear away.
class CollidableObject : public PlaceableObject {
 public:
  void Describe(engine::Fields&) override;
  virtual ObstacleCollisionConfig CollisionConfig() const { return ObstacleCollisionConfig::Collision; }
  virtual void TriggerStartAction() {}  // the moving group that carries it sets off, and arrives
  virtual void TriggerEndAction() {}

  // One test for each family of powers; several ways of clearing share one. Most ask whether it breaks at all.
  bool CanClear(ClearType type) const;
  virtual bool CanClearWithJetbikeBlast() const { return IsBreakable(); }
  virtual bool CanClearWithShockwave() const { return false; }
  virtual bool CanClearWithSaveMe() const { return IsBreakable(); }
  virtual bool CanClearWithSuperpowerHit() const { return IsBreakable(); }
  virtual bool CanClearWithSuperpowerBlast() const { return IsBreakable(); }
  virtual bool CanClearWithShield() const { return IsBreakable(); }
  virtual bool CanClearWithRaccoonSmash() const { return IsBreakable(); }
  virtual bool CanClearWithRaccoonPushback() const { return IsBreakable(); }
  virtual bool CanClearWithClearLaneBlast() const { return IsBreakable(); }
  virtual bool CanClearWithMadScientistProjectile() const { return false; }
  virtual bool CanClearWithTeamworkFriendHit() const { return IsOfBreakableKind(); }

  int GetObstacleLane() const;  // 0 to 2, from the left
  void ReSetTransformPos(engine::Vec3 position);

  std::vector<engine::Ref<engine::BoxCollider>> Colliders;
  CollidableTypes CollidableType = CollidableTypes::Indestructible;
  CollidableTypes MutiableType = CollidableTypes::None;  // a second kind: Slide lets the hero duck below it

 protected:
  virtual bool IsBreakable() const { return IsOfBreakableKind(); }
  bool IsOfBreakableKind() const;
};

}  // namespace game
