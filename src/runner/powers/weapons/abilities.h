#pragma once
// What the hero does with a weapon that he has picked up. Abilities go by the run's clock, and only while a boss's ship
// exists: one that is executed earlier waits for it.
#include <vector>

#include "engine/geometry/curve.h"
#include "engine/objects/component.h"

namespace game {

class BaseProjectile;
class CharacterPathKinematics;
class RunnerController;
struct ProjectileLaunchInfo;

// Base of all weapons. It owns its projectiles and uses them again and again.
class BaseAbility : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void FrameTick() override;
  void OnDestroy() override;

  virtual void Init(RunnerController& run);
  virtual void Execute() { m_IsExecuted = true; }  // starts anew when it is under way
  virtual void End() { m_IsExecuted = false; }
  virtual void OnUpdate(float /*deltaTime*/) {}

 protected:
  virtual size_t ShotsPerUse() const { return 1; }
  void Shoot(engine::Vec3 position, engine::Quat rotation, const ProjectileLaunchInfo& launch);
  CharacterPathKinematics& Hero() const;
  engine::Ref<RunnerController> runnerController;

 private:
  BaseProjectile& MakeProjectile();

  engine::Ref<engine::SceneObject> m_ProjectilePrefab;
  float m_DamageFactor = 1;  // of the hero's attack
  std::vector<engine::Ref<BaseProjectile>> projectiles_;
  bool m_IsExecuted = false;
};

// One shot of a volley.
struct KunaiProjectileInfo {
  float shootTime = 0;             // seconds after the volley's start
  engine::Curve xOffset, yOffset;  // from the straight line, over the flight from 0 to 1
  DESCRIBE(shootTime, xOffset, yOffset)
};

// A volley of pins from his left hand at the ship, at most one in a frame.
class KunaiAbility : public BaseAbility {
 public:
  void Describe(engine::Fields&) override;
  void Init(RunnerController& run) override;
  void Execute() override;
  void OnUpdate(float deltaTime) override;

 protected:
  virtual void StartAction();
  virtual void ResetAction();
  virtual engine::SceneObject* Aim();  // called for each shot; without a target nothing is thrown

 private:
  size_t ShotsPerUse() const override { return m_ProjectileInfos.size(); }

  std::vector<KunaiProjectileInfo> m_ProjectileInfos;
  size_t m_ShootIndex = 0;
  float m_ElapsedTime = 0;
};

// The same with another throw.
class KunaiSpecialAbility : public KunaiAbility {
  void StartAction() override;
  void ResetAction() override;
};

// A volley at the nearest raccoon of the kind that hurts on touch.
class HandSwordAbility : public KunaiAbility {
  void StartAction() override {}
  engine::SceneObject* Aim() override;
};

// One great shot at the ship, shown by the camera of the hero's clip. That clip's end gives the controls back.
class ChargedAbility : public BaseAbility {
 public:
  void Describe(engine::Fields&) override;
  void Execute() override;
  void OnUpdate(float deltaTime) override;

 protected:
  virtual void Release() {}

 private:
  float m_ShootDelay = 0;  // seconds
  float m_ElapseTime = 0;
};

class FireBallAbility : public ChargedAbility {
 public:
  void Describe(engine::Fields&) override;
  void Execute() override;

 private:
  void Release() override;
  float m_ShootZOffsetRelative2Character = 2;
  float m_ShootHeight = 0;
};

class SwordAbility : public ChargedAbility {
 public:
  void Execute() override;

 private:
  void Release() override;
};

}  // namespace game
