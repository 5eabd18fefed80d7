#pragma once
// What the hero's weapons throw. Their abilities own them; an idle one is hidden and waits for the next shot.
#include "engine/geometry/curve.h"
#include "engine/objects/component.h"

namespace engine {
class StatePlayer;
}

namespace game {

class AudioEventData;
class RunnerController;

struct ProjectileLaunchInfo {
  engine::Ref<engine::SceneObject> target;
  const engine::Curve* xOffsetCurve = nullptr;  // the ability's, which outlives its projectiles
  const engine::Curve* yOffsetCurve = nullptr;
};

// Flies from where it is launched to where its target was then, on a path that travels along with the hero. It strikes
// in the frame after it got there, and vanishes without effect when its target does.
class BaseProjectile : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void FrameTick() override;
  virtual void Launch(RunnerController& run, const ProjectileLaunchInfo& launch);
  virtual void OnMoveUpdate(float deltaTime);
  virtual void Dispose();

  bool IsLaunch = false;
  float Damage = 0;

 protected:
  virtual bool EndTravelsAlong() const { return true; }
  virtual void OnMoved() {}
  virtual void Arrive() {}
  void AimAt(engine::Vec3 end);
  void DamageBoss(const std::string& attack);  // with the sound of the hit
  void ClearTheWay();

  engine::Ref<RunnerController> runnerController;
  ProjectileLaunchInfo launch_;
  engine::Vec3 m_StartPosition{0}, m_EndPosition{0};

 private:
  float GetCurrentBlockSpeed() const;
  void OffsetWorld(engine::Vec3 offset);

  float m_Speed = 1;                        // units a second, on top of the hero's speed
  engine::Ref<AudioEventData> bossHitData;  // optional
  float m_Distance2Move = 0;
  float m_MovementPercentage = 0;
};

class KunaiProjectile : public BaseProjectile {
  void OnMoved() override;
  void Arrive() override;
  bool HeroIsDown() const;
};

class HandSwordProjectile : public BaseProjectile {
 public:
  void Launch(RunnerController& run, const ProjectileLaunchInfo& launch) override;

 private:
  bool EndTravelsAlong() const override { return false; }  // raccoons stand still
  void Arrive() override;
};

// Rolls straight down the lane, burns what is in its way, and ends the boss's fury.
class FireBallProjectile : public BaseProjectile {
 public:
  void Describe(engine::Fields&) override;
  void Launch(RunnerController& run, const ProjectileLaunchInfo& launch) override;
  void OnMoveUpdate(float deltaTime) override;

 private:
  void OnMoved() override { ClearTheWay(); }
  void Arrive() override;

  engine::Ref<engine::StatePlayer> m_EffectAnimator;
  float m_DisposeDelay = 0;  // seconds for which it stays after the hit
  float m_ElapsedDisposeDelay = 0;
  bool m_IsHited = false;
};

class SwordProjectile : public BaseProjectile {
 public:
  void Launch(RunnerController& run, const ProjectileLaunchInfo& launch) override;

 private:
  void OnMoved() override { ClearTheWay(); }
  void Arrive() override;
};

}  // namespace game
