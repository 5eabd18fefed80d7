#pragma once
// Bosses' models that move by themselves, outside of a fight.
#include "runner/boss/boss_fight_animation_controller.h"
#include "runner/character/base_animation_events.h"
#include "runner/powers/weapons/anchor_map.h"

namespace game {

ENUM(BasicBossFightAnimationAction, None, FightIntro, FightOutro, Running, Shooting, SpecialShooting,
     IntroStoryRunnerWelcome, IntroStoryTutorialSpawn, Hit, QTEStart, QTE, QTEEnd, DirtyDrop)

// A boss who stands in a scene of his own and goes by the engine's time. His machine animates the clip player beside
// it. Unused in this edition.
class BasicBossController : public BossMachineDriver {
 public:
  using Action = BasicBossFightAnimationAction;

  void Describe(engine::Fields&) override;
  void StartUp() override;
  void FrameTick() override;

  void SetAction(Action action) { SetTrigger(int(action)); }
  void QteStart(int index) { Play(Action::QTEStart, "QteStart", index); }
  void QteAttack(int index) { Play(Action::QTE, "Qte", index); }
  void QteEnd(int index) { Play(Action::QTEEnd, "QteEnd", index); }
  void DirtyDropAnim(WeaponType type) { Play(Action::DirtyDrop, "DirtyDrop", int(type)); }
  engine::SceneObject* GetAnchor(ActorAnchorType type) const;
  engine::Vec3 GetAnchorPosition(ActorAnchorType type) const;  // his own without that anchor

 private:
  void Play(Action action, std::string_view variant, int index);

  engine::Ref<engine::SceneObject> ASMPrefab;
  std::vector<AnchorMap> m_AnchorMaps;
};

ENUM(AnimationSetType, Small, Big)

// Animates an obstacle that shoots down a lane. Unused in this edition.
class BossObstacleAnimationController : public BaseAnimationEvents {
 public:
  void Describe(engine::Fields&) override;
  void Init(engine::ClipAnimation& model, AnimationSetType size);
  void Step(float deltaTime);
  void TriggerShooting(int lane);
  void ResetTriggers();

 private:
  engine::Ref<AnimationStateMachine> machine_;
};

}  // namespace game
