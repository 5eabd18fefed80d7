#pragma once
// What lies on a boss's blocks and isn't solid.
#include "runner/track/obstacles/collidable_object.h"

namespace game {

// Marks a stretch of a boss's block; entering it does nothing. No power but a friend's blow clears it away.
class BossQTETrigger : public CollidableObject {
 public:
  ObstacleCollisionConfig CollisionConfig() const override { return ObstacleCollisionConfig::Trigger; }

 protected:
  bool IsBreakable() const override { return false; }
};

// The boss makes a show of shooting. What hits the road is placed behind it.
class BossAttackTrigger : public BossQTETrigger {
 public:
  void OnCustomTriggerEnter() override;
};

// The boss shoots down the middle lane.
class BossSpecialAttackTrigger : public BossQTETrigger {
 public:
  void OnCustomTriggerEnter() override;
};

// The ship drags it along its lane for a while when it passes. It hits who touches it.
class BossObstacleFollowTrigger : public CollidableObject {
 public:
  void Describe(engine::Fields&) override;
  void Init(RunnerController& run, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void Deinit() override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  void OnCustomColliderEnter() override;
  ObstacleCollisionConfig CollisionConfig() const override { return ObstacleCollisionConfig::Trigger; }

 private:
  float delayDestoryTime = 0;  // seconds for which it is dragged
  float followed_ = 0;         // seconds so far
  bool isActive = false;       // the ship has reached it
};

}  // namespace game
