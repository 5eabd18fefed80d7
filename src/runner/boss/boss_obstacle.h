#pragma once
// A boss's attacks that are announced on the road: a mark shows, and just before the hero is there something rises or
// is shot at him. Nothing begins once the boss is beaten.
#include "runner/track/obstacles/collidable_object.h"

namespace engine {
class StatePlayer;
}

namespace game {

// Sends a projectile of that kind down the track from a point on the ground.
void FireAtHero(RunnerController& run, PlaceableData& kind, engine::Vec3 from, float distance, float speed, int damage);

// Base of both.
class MarkedBossAttack : public CollidableObject {
 public:
  enum class State { Hidden, TargetVisible, ObstacleActive };

  void Describe(engine::Fields&) override;
  void Init(RunnerController& run, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void Deinit() override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  ObstacleCollisionConfig CollisionConfig() const override;
  bool CanClearWithSaveMe() const override { return true; }
  bool CanClearWithClearLaneBlast() const override { return CurrentState != State::Hidden; }

  State CurrentState = State::Hidden;

 protected:
  virtual void SetState(State state);

  engine::Ref<engine::SceneObject> TargetGO;  // the mark

 private:
  float ShowTargetOffsetZ = 20, ShowObstacleOffsetZ = 5;  // how far ahead of the hero
};

// Rises out of the road.
class BossObstacle : public MarkedBossAttack {
 public:
  void Describe(engine::Fields&) override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  ParticleType GetDestructionType() const override;
  int GetLaneIndex() const;

 protected:
  void SetState(State state) override;

 private:
  engine::Ref<engine::SceneObject> ObstacleGO;
  engine::Ref<engine::StatePlayer> m_Animator;
  std::string m_ShowAnimationStateName;  // when it has played, the mark goes
};

class BossObstacleBullet : public BossObstacle {};

// Shoots once, along its lane.
class ShootProjectileTrigger : public MarkedBossAttack {
 public:
  void Describe(engine::Fields&) override;

 protected:
  void SetState(State state) override;

 private:
  engine::Ref<PlaceableData> m_ProjectileData;
  float m_Speed = 0;  // units a second
  int m_Damage = 0;
};

}  // namespace game
