#include "runner/character/fc_character_controller.h"

#include "engine/drawing/particle_system.h"
#include "engine/scene_object.h"
#include "engine/world.h"
#include "runner/character/snowball_controller.h"
#include "runner/core/runner_controller.h"
#include "runner/effects/particle_system_component.h"
#include "runner/effects/superpower_controller.h"
#include "runner/track/kite_controller.h"
#include "sequencing/plover_sequence.h"

namespace game {

CLASS(FCCharacterController);
CLASS(KiteController);
CLASS(SuperpowerController);

void FCCharacterController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("CharacterTransform", CharacterTransform)("RootJoint", RootJoint)("BodyJoint", BodyJoint)("HeadJoint", HeadJoint);
  f("VFXJoint", VFXJoint)("AddonJoint", AddonJoint)("SkateTransform", SkateTransform);
  f("AnimationCameraTransform", AnimationCameraTransform)("AnimationCameraAttribute", AnimationCameraAttribute);
  f("Vertigo", Vertigo)("FloorFallSmoke", FloorFallSmoke)("HitSmoke", HitSmoke)("RopeSparks", RopeSparks);
  f("WaterSplash", WaterSplash)("CheckpointHit", CheckpointHit)("SaveMeCharge", SaveMeCharge);
  f("effect_CheckPoint_start", effect_CheckPoint_start)("effect_CheckPoint_loop", effect_CheckPoint_loop);
  f("effect_rush_pomen", effect_rush_pomen)("effect_smoke", effect_smoke);
  f("effect_super_jump_weapon", effect_super_jump_weapon)("effect_idle_fire", effect_idle_fire);
  f("effect_rush_01", effect_rush_01)("effect_rush_02", effect_rush_02)("effect_rush_03", effect_rush_03);
  f("PreAttackVfx", PreAttackVfx)("AttackVfx", AttackVfx)("FireBallVfx", FireBallVfx);
  f("SuperpowerController", superpowerController)("KiteController", kiteController);
  f("SnowballController", snowballController);
}

void FCCharacterController::OnStartRun(RunnerController& run) { runnerController = run; }

void FCCharacterController::setSuperJumpWeaponEffect(bool on) {
  if (effect_super_jump_weapon) on ? effect_super_jump_weapon->Play() : effect_super_jump_weapon->Stop();
}

engine::Vec3 SuperpowerController::GetClearPosition() const { return Node().Position(); }

}  // namespace game
