#pragma once
#include "engine/objects/component.h"
#include "engine/objects/delegate.h"
#include "runner/boss/enums.h"

namespace game {

class BossAnimationEvents;
class BossData;
class BossFightAnimationController;
class BossShipController;

// Makes, shows, steps and removes the one boss ship that can exist, and tells its animation what to play. The root
// owns it; the fight, the run's display and the hero's weapons reach the ship through it.
class BossCharacterManager : public engine::Component {
 public:
  void Describe(engine::Fields&) override;

  void SpawnBoss(const BossData& boss);  // in place of the last one; hidden until it is shown
  void DespawnBossWithCagedCharacter();
  void SetBossVisible(bool visible);
  void SetPosition(engine::Vec3 position);
  void SetParent(engine::SceneObject& parent);
  void OnUpdate(float deltaTime);

  void SetBossAnimation(BossFightAnimationAction action);  // lost while he is hidden
  void SetBossStage(BossFightAnimationStage stage);
  void SetBuilderFarAnimationIndex(int index);
  void SetBossBuilderLoopAnimation(BossBuilderLoopAnimation loop);
  void QteStart(int index);
  void QteAttack(int index);
  void QteEnd(int index);
  void QteFail(int index);
  void DropWeapon(WeaponType type);
  void ResetAnimationTriggers();
  void SetASMSpeed(float speed);

  BossAnimationEvents* GetAnimationEvents(AnimationCallbackTarget target) const;  // only the ship has any
  void SubscribeForAnimationEvents(engine::Delegate<void()> onEndState);

  engine::Ref<BossShipController> bossShipController;  // while there is a ship

 private:
  engine::Ref<BossFightAnimationController> ShipAnimationController;
};

}  // namespace game
