#pragma once
#include <string>

#include "engine/objects/delegate.h"
#include "runner/character/lock.h"
#include "runner/track/enums.h"

namespace game {

class CollidableObject;
class RunnerController;

// The hero's powers in a run: the superpower's rush, the storm of a skill, shockwaves, weapons, the fever. The clips of
// the hero and the things on the track call them.
class RunPowers {
 public:
  explicit RunPowers(RunnerController& run) : run_(run) {}

  void UpdatePowers(float deltaTime);  // clears what he reaches
  void LateUpdatePowers();

  // --- the superpower ---
  void StartSuperpower();
  void EndSuperpower();
  void ResetSuperpower();
  void SuperpowerIntroEnd();
  void SuperpowerForwardEnd();
  void SuperpowerTeleportIn();
  void SuperpowerTeleportOut();
  void FireBurst();
  void SuperpowerBlast();
  bool InSuperpower = false;

  // --- what clears his way ---
  void SuperJumpBlast();
  void JetbikeBlast();                                     // can be called by name, from a clip's event
  void Shockwave(bool fromSuperjump, bool realSuperJump);  // he has slammed onto the ground
  void TryDonutFloorSmash(bool last);
  void ClearObstaclesWithShield();
  void ClearObstaclesOnSaveMe();
  void ClearWithPower(float seconds);  // a storm clears his way for that long
  void StopClearWithPower();
  bool IsClearingWithPower() const { return ClearWithPowerTime > 0; }

  // --- weapons, and blows at a boss ---
  void SwordAbilityEnd();
  void FireBallAbilityEnd();
  void ResetBossToInitScale();
  void DebugChangeBossHealth();
  void DamageBossByAnimEvent(float value, const std::string& attack);

  // --- fever and quick-time events ---
  void TriggerFever();
  void LoadFeverEnd();
  void OnFeverSprintAttack();
  void OnLaneChange(bool left);                // in a fever, a change of lanes looks for an enemy to sprint at
  engine::Ref<CollidableObject> SprintTarget;  // the enemy that he sprints at in a fever
  void ClearSprintTarget();
  engine::Event<> OnSprintAttack;  // the moment at which his sprint's blow lands
  void QteSuccess();
  void QteFailed();
  // The listener gets each swipe as 1 up, 2 down, 3 left, 4 right. A second one is ignored while there is one.
  void RegisterQteListen(const engine::Delegate<void(int)>& swipe);
  void UnRegisterQteListen(const engine::Delegate<void(int)>& swipe);

 private:
  void FireClearingProjectile(ClearType type);
  void PlayStorm();  // shows the wind around him and doubles the camera's range
  void CalmStorm();
  void ShowRush(bool on);
  CollidableObject* FindNearestEnemy() const;

  RunnerController& run_;
  Lock boostsWait_;                     // in the superpower
  Lock stands_;                         // the hero, until his clip has led him into the fever
  bool ClearWithSuperpowerHit = false;  // the superpower breaks what he reaches, in each frame
  bool isBlastDue_ = false;             // it has ended in this frame; its blast follows in the late step
  float ClearWithPowerTime = 0;         // seconds for which a skill's storm still clears his way
  int oldFarCameraClipPlane = 0;        // the camera's range before a storm doubled it; 0 without a storm
};

}  // namespace game
