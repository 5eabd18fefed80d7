#pragma once
#include "engine/objects/component.h"
#include "engine/objects/delegate.h"
#include "runner/boss/enums.h"
#include "runner/character/enums.h"

namespace engine {
class ClipAnimation;
}

namespace game {

class AnimationStateMachine;
class BossAnimationEvents;

// Base of what animates a boss: it owns a machine that is made from a template, and sets its parameters by name. A
// parameter that the machine lacks is passed over, for each boss's machine knows only what he can do.
class BossMachineDriver : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnUpdate(float deltaTime);
  void Reset();  // the machine lets go of its model, and the events of their listeners
  void ResetTriggers();
  void SetASMScale(float speed);

  engine::Ref<BossAnimationEvents> AnimationEvents;

 protected:
  void CreateASM(const engine::SceneObject& prefab);  // in place of the last one
  void SetTrigger(int action);
  void SetInt(std::string_view name, int value);
  void SetBool(std::string_view name, bool value);

  engine::Ref<AnimationStateMachine> machine_;

 private:
  std::string AnimationSet = "Default";
  bool NeedsReset = false;  // it was stepped since the last reset
};

// Animates the ship of a fight. Its object holds machine and ship; BossCharacterManager is its only caller.
class BossFightAnimationController : public BossMachineDriver {
 public:
  void SetBossASM(const engine::SceneObject& prefab);
  void Init(engine::ClipAnimation& ship, CharacterType hero);
  void Reset();
  bool IsInitedAndActive() const;

  void SetAction(BossFightAnimationAction action) { SetTrigger(int(action)); }
  void SetStage(BossFightAnimationStage stage) { SetInt("BossStage", int(stage)); }
  void QteStart(int index) { SetInt("QteStart", index); }
  void QteAttack(int index) { SetInt("Qte", index); }
  void QteEnd(int index) { SetInt("QteEnd", index); }
  void QteFail(int index) { SetInt("QteFailed", index); }
  void DirtyDropAnim(WeaponType type);
  void SetBuilderLoopAnimation(BossBuilderLoopAnimation loop) { SetInt("BuilderLoopAnimation", int(loop)); }
  void SetBuilderFarAnimationIndex(int index) { SetInt("BuilderFarAnimationIndex", index); }
  void SetSkipEscapeAnimation(bool skip) { SetBool("SkipEscapeAnimation", skip); }
  void SetSkipAttackAnimation(bool skip) { SetBool("SkipAttackAnimations", skip); }
  void SetCagedCharacterType(CharacterType caged);

  engine::Delegate<void()> OnEndStateReached;  // the machine entered its state "End"

 private:
  void OnPostStateChange(int layer, int previous, int state);
};

}  // namespace game
