/*
 * Feeds animation state machines for two kinds of models. The boss makes his machine at start-up
 * and steps it in each frame by the engine's time. The obstacle already has one and relies on its
 * owner, who calls Init with the model first and then Step with a time of his choosing.
 */
#include "runner/boss/basic_boss_controller.h"

#include "animation/animation_graph.h"
#include "animation/animation_state_machine.h"
#include "engine/clips/clip_animation.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"

namespace game {

CLASS(BasicBossController).MustBind();
CLASS(BossObstacleAnimationController).MustBind().Needs(MachineParameter, "Shooting", "Lane");
ANIMATION_ENUM("BasicBossAction", BasicBossFightAnimationAction);

void BasicBossController::Describe(engine::Fields& f) {
  BossMachineDriver::Describe(f);
  f("ASMPrefab", ASMPrefab)("m_AnchorMaps", m_AnchorMaps);
}

void BasicBossController::StartUp() {
  // The machine has to be made before the next line can give it the clip player to animate.
  CreateASM(*ASMPrefab);
  machine_->SetTargetAnimation(Get<engine::ClipAnimation>());
}

void BasicBossController::FrameTick() { OnUpdate(engine::Time::Delta()); }

// An action comes with a number under its own parameter: QteStart(2) triggers QTEStart and sets
// "QteStart" to 2.
void BasicBossController::Play(Action action, std::string_view variant, int index) {
  SetAction(action);
  SetInt(variant, index);
}

engine::SceneObject* BasicBossController::GetAnchor(ActorAnchorType type) const {
  return FindAnchor(m_AnchorMaps, type);
}

engine::Vec3 BasicBossController::GetAnchorPosition(ActorAnchorType type) const {
  const engine::SceneObject* anchor = GetAnchor(type);
  return (anchor ? *anchor : Node()).Position();
}

// --- obstacles ---

void BossObstacleAnimationController::Describe(engine::Fields& f) {
  BaseAnimationEvents::Describe(f);
  f("AnimationStateMachine", machine_);
}

void BossObstacleAnimationController::Init(engine::ClipAnimation& model, AnimationSetType size) {
  machine_->SetTargetAnimation(&model);
  // A size the machine has no set for falls back to the first one: a negative index becomes 0.
  machine_->CurrentAnimationSetIndex = std::max(machine_->FindAnimationSetIndex(engine::NameOf(size)), 0);
}

void BossObstacleAnimationController::Step(float deltaTime) { machine_->CustomUpdate(deltaTime); }

void BossObstacleAnimationController::TriggerShooting(int lane) {
  // The lane is set before the trigger, so that it is in place when the machine reacts to the
  // shot.
  machine_->SetIntParameter(machine_->FindParameterIndex("Lane"), lane);
  machine_->SetBoolTriggerParameter(machine_->FindParameterIndex("Shooting"));
}

void BossObstacleAnimationController::ResetTriggers() {
  machine_->ResetTriggerParameter(machine_->FindParameterIndex("Shooting"));
}

}  // namespace game
