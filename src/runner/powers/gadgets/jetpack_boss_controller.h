#pragma once
#include "runner/character/base_animation_events.h"
#include "runner/powers/gadgets/base_animation_controller.h"

namespace sequencing {
class PloverSequence;
}

namespace game {

class RaccoonCharacterController;

ENUM(JetpackBossAction, None, IntroStartBox, Chased, Defeat)

// The boss has two of these, which get the same calls: one moves him, the other his jetpack.
class JetpackBossAnimationController : public BaseAnimationController {
 public:
  void OnAwake() override;
  void SetJetpackBossAction(JetpackBossAction action);

 private:
  int jetpackBossAction_ = -1;  // the parameter's index
};

// What his clips tell.
class JetpackBossAnimationEvents : public BaseAnimationEvents {
 public:
  void OnIntroEnd() { OnBossIntroEnd(); }
  void OnDefeatEnd() { OnBossDefeatEnd(); }
  void OnHitEnd() { OnBossHitEnd(); }
  void OnBoxRelease() { OnBoxReleased(); }

  engine::Event<> OnBossIntroEnd, OnBossDefeatEnd, OnBossHitEnd, OnBoxReleased;
};

// A raccoon with a jetpack who carries off a box. No stage brings him on yet. Whoever does
// calls OnAwake and Init, then steps him and gives him his actions.
class JetpackBossController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake();
  void Init();  // only the first call counts
  void SetEnvironmentColors();
  void SetJetpackAction(JetpackBossAction action);
  void TryUpdate(float deltaTime);
  void Reset();

  void EnableBox(bool on);
  void ReleaseBox();   // it stays where it is in the world
  void ReparentBox();  // back into his hands
  void PlayBossDropVFX();
  void PlayBossCollectedVFX(engine::SceneObject& collector);

  engine::Ref<JetpackBossAnimationController> BossAnimationController, JetpackAnimationController;
  engine::Ref<engine::SceneObject> GadgetBox;

 private:
  void OnCollectedEnd(sequencing::PloverSequence&);

  engine::Ref<engine::ClipAnimation> BossAnimation, JetpackAnimation;
  engine::Ref<RaccoonCharacterController> Raccoon;
  engine::Ref<engine::SceneObject> BoxFallVFXPrefab;  // a sequence with "Drop" and "Collect"
  engine::Ref<sequencing::PloverSequence> BoxFallVFX;
  engine::Ref<engine::SceneObject> BoxParent;  // from Init on
};

}  // namespace game
