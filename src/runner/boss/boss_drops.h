#pragma once
// What a boss throws onto the road. Each is placed with its block, unseen, and appears when the ship comes near.
// Their times go by the run's clock, so they stand while the run is paused.
#include "runner/boss/enums.h"
#include "runner/track/obstacles/collidable_object.h"
#include "runner/track/obstacles/oncoming_motion.h"

namespace engine {
class ClipAnimation;
}

namespace game {

class BossFightController;

// Lies where it falls, and bursts when the hero runs into it.
class BossObstacleStaticAndExplor : public CollidableObject {
 public:
  void Describe(engine::Fields&) override;
  void Init(RunnerController& run, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void Deinit() override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  void PlayExplorEffectIfHit() override;
  ParticleType GetDestructionType() const override;
  bool IsShown() const;

 protected:
  BossFightController& Fight() const;
  void Explode();

  engine::Ref<engine::ClipAnimation> Animation;  // its first clip is the throw
  WeaponType Type = WeaponType::None;            // without one the boss doesn't move for it

 private:
  engine::Ref<engine::SceneObject> Root;  // all that is seen of it; a solid one has its collider here, too
  engine::Ref<engine::SceneObject> ExplorEffectGO;
  float TriggerDistance = 0;   // how far ahead of the ship it is thrown
  float DelayShowTime = 0.5f;  // seconds from the boss's move until it is seen
  float untilShown_ = 0;
  bool isActive = false;  // it has been thrown
};

// Rolls towards the hero, and is at its authored place when he is.
class BossObstacleMovingAndBossAnim : public BossObstacleStaticAndExplor {
 public:
  void Describe(engine::Fields&) override;
  void Init(RunnerController& run, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void Deinit() override;
  void OnPhysicsUpdate(engine::Vec3 playerPosition, float playerSpeed, float deltaTime) override;
  void OffsetWorld(engine::Vec3 offset) override;

  OncomingMotion motion;
};

// Too wide to be dodged. When it reaches the hero everything slows down and an arrow asks for one swipe: the right one
// sends it back at the boss; a wrong one, or none in time, is a crash.
class BossObstacleQTE : public BossObstacleMovingAndBossAnim {
 public:
  void Describe(engine::Fields&) override;
  void Init(RunnerController& run, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void Deinit() override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  void OnPhysicsUpdate(engine::Vec3 playerPosition, float playerSpeed, float deltaTime) override;
  void OnCustomColliderEnter() override;
  void OnCustomColliderExit() override;
  ObstacleCollisionConfig CollisionConfig() const override { return ObstacleCollisionConfig::Trigger; }
  bool Waits() const { return phase_ == Phase::Waiting; }

  SwipeDirection TargetDirection = SwipeDirection::Up;

 private:
  enum class Phase { Coming, Waiting, Parried, Failed };

  void SwipeDetect(int direction);
  void StopWaiting(Phase next);
  void Fail();
  void ResumeMove();
  void AllowSwipes();

  float Damage = 10;              // to the boss
  float QteTimes = 0;             // seconds for the swipe
  float DelayDamageBossTime = 0;  // seconds from the right one until it hits the boss
  float DelayResumeMove = 0;      // and until hero and ship go on
  std::string Defend_Clip;        // its flight back

  Phase phase_ = Phase::Coming;
  float time_ = 0;             // seconds in that phase
  bool holds_ = false;         // hero and ship stand for it
  bool blocksSwipes_ = false;  // the answer mustn't also be a move
  bool damaged_ = false;
};

}  // namespace game
