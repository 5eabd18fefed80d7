/*
 * Drives a raccoon with a jetpack, the box he carries and the effect that goes with the box.
 * Actions and time steps go to two animation controllers in parallel, so that he and his jetpack
 * stay in step. The box and the effect start under one parent, which Init records; both can be
 * moved elsewhere during play and come back through ReparentBox. The dropping effect has to be
 * played before the collecting one, because only the former activates the effect's node.
 */
#include "runner/powers/gadgets/jetpack_boss_controller.h"

#include "animation/animation_graph.h"
#include "animation/animation_state_machine.h"
#include "engine/clips/clip_animation.h"
#include "engine/objects/scene_object.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/track/raccoons/raccoon_character_controller.h"
#include "sequencing/plover_sequence.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

CLASS(JetpackBossAnimationController);
CLASS(JetpackBossAnimationEvents)
    .Call("OnIntroEnd", &JetpackBossAnimationEvents::OnIntroEnd)
    .Call("OnDefeatEnd", &JetpackBossAnimationEvents::OnDefeatEnd)
    .Call("OnHitEnd", &JetpackBossAnimationEvents::OnHitEnd)
    .Call("OnBoxRelease", &JetpackBossAnimationEvents::OnBoxRelease)
    .Needs(MachineParameter, "JetpackBossAction");
CLASS(JetpackBossController);
ANIMATION_ENUM("JetpackBossAction", JetpackBossAction);

void JetpackBossAnimationController::OnAwake() {
  BaseAnimationController::OnAwake();
  jetpackBossAction_ = animationStateMachine->FindParameterIndex("JetpackBossAction");
}

void JetpackBossAnimationController::SetJetpackBossAction(JetpackBossAction action) {
  // The enum's value is what the machine gets, so the order in JetpackBossAction is part of the
  // contract with it.
  animationStateMachine->SetIntTriggerParameter(jetpackBossAction_, int(action));
}

// --- the boss ---

void JetpackBossController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("BossAnimationController", BossAnimationController)("JetpackAnimationController", JetpackAnimationController);
  f("BossAnimation", BossAnimation)("JetpackAnimation", JetpackAnimation)("Raccoon", Raccoon);
  f("GadgetBox", GadgetBox)("BoxFallVFXPrefab", BoxFallVFXPrefab);
}

// Sets up the raccoon first and then wakes both animation controllers, which look up their
// parameter indices before SetJetpackAction can use them.
void JetpackBossController::OnAwake() {
  Raccoon->Preload();
  Raccoon->Init(false, 0, Raccoon->RaccoonType);
  SetEnvironmentColors();
  Raccoon->EquipRandomAddOn();
  BossAnimationController->OnAwake();
  JetpackAnimationController->OnAwake();
}

void JetpackBossController::SetEnvironmentColors() {
  Raccoon->SetEnvironmentColors(Main::Instance().environmentShaderController->environmentConfig.RaccoonValues);
}

void JetpackBossController::Init() {
  // BoxParent doubles as the mark that Init has run. Without this test a call after ReleaseBox
  // would record an empty parent and create a second effect. The box must therefore have a parent
  // at the first call.
  if (BoxParent) return;
  BossAnimationController->Init(*BossAnimation, CharacterType::None, Node());
  JetpackAnimationController->Init(*JetpackAnimation, CharacterType::None, Node());
  BoxParent = GadgetBox->Parent();
  BoxFallVFX = engine::Instantiate(*BoxFallVFXPrefab, BoxParent.Get()).Get<sequencing::PloverSequence>();
}

void JetpackBossController::SetJetpackAction(JetpackBossAction action) {
  // An action given while he isn't running is dropped, not kept for later.
  if (!Running()) return;
  BossAnimationController->SetJetpackBossAction(action);
  JetpackAnimationController->SetJetpackBossAction(action);
}

void JetpackBossController::TryUpdate(float deltaTime) {
  if (!Running()) return;
  BossAnimationController->TryUpdate(deltaTime);
  JetpackAnimationController->TryUpdate(deltaTime);
  Raccoon->OnUpdate(deltaTime);
}

// Hides him and puts him back at his parent's origin. The box and the effect are left where they
// are; ReparentBox brings those back.
void JetpackBossController::Reset() {
  Node().SetActive(false);
  Node().SetLocalPosition(Vec3(0));
}

// --- his box ---

void JetpackBossController::EnableBox(bool on) { GadgetBox->SetActive(on); }
void JetpackBossController::ReleaseBox() { GadgetBox->SetParent(nullptr); }

void JetpackBossController::ReparentBox() {
  // Before Init there is neither a recorded parent nor an effect, so there is nothing to put back.
  if (!BoxParent) return;
  // The effect is included because PlayBossCollectedVFX may have left it under the collector.
  for (engine::SceneObject* node : {GadgetBox.Get(), &BoxFallVFX->Node()}) {
    node->SetParent(BoxParent.Get(), false);
    // The full local pose is reset, scale too, since either node may have kept values from its
    // time under another parent.
    node->SetLocalPose(Vec3(0), engine::kNoRotation, Vec3(1));
  }
}

void JetpackBossController::PlayBossDropVFX() {
  BoxFallVFX->Node().SetActive(true);
  BoxFallVFX->Play("Drop", false);
}

void JetpackBossController::PlayBossCollectedVFX(engine::SceneObject& collector) {
  // Under the collector the effect travels along with him while it plays.
  BoxFallVFX->Node().SetParent(&collector);
  BoxFallVFX->Play("Collect", false);
  // Only the collecting effect gets this handler, so the end of "Drop" leaves the node active for
  // "Collect" to follow.
  BoxFallVFX->e_OnEndDelegate.Add(this, &JetpackBossController::OnCollectedEnd);
}

void JetpackBossController::OnCollectedEnd(sequencing::PloverSequence& effect) {
  // Taking the handler off each time keeps a later collection from being answered twice.
  effect.e_OnEndDelegate.Remove(this, &JetpackBossController::OnCollectedEnd);
  effect.Node().SetActive(false);
}

}  // namespace game
