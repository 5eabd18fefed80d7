#include "runner/character/fc_character_controller.h"

#include "engine/drawing/particle_system.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/world.h"
#include "runner/character/snowball_controller.h"
#include "runner/core/runner_controller.h"
#include "runner/effects/character_base_fvx_config.h"
#include "runner/effects/effect_controller.h"
#include "runner/effects/particle_system_component.h"
#include "runner/effects/particle_system_effect.h"
#include "runner/effects/superpower_controller.h"
#include "runner/track/triggers/kite_controller.h"
#include "sequencing/plover_sequence.h"

namespace game {

CLASS(FCCharacterController);
CLASS(SuperpowerController);

FCCharacterController::FCCharacterController() = default;
FCCharacterController::~FCCharacterController() = default;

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
  f("SnowballController", snowballController)("BaseEffectConfig", authoredEffects_);
}

// --- effects by their names ---

void FCCharacterController::InitEffect() {
  if (!authoredEffects_) return;
  baseEffectConfig = authoredEffects_->Copy();
  CharacterBaseFVXConfig& effects = *baseEffectConfig;
  effects.SetRootInfo(Node());
  effects.InitBaseEffectDic();
  effects.ReturnBaseFVX("KnifeLight1_Effect", PreAttackVfx);
  effects.ReturnBaseFVX("FireBall_Effect", FireBallVfx);
  effects.ReturnBaseFVX("Rush_start_Effect", effect_rush_01);
  effects.ReturnBaseFVX("Rush_loop_Effect", effect_rush_02);
  effects.ReturnBaseFVX("Rush_end_Effect", effect_rush_03);
  effects.ReturnBaseFVX("Smoke_Effect", effect_smoke);
  effects.ReturnBaseFVX("IdelFire_Effect", effect_idle_fire);
  effects.ReturnBaseFVX("SuperJump1_Effect", effect_super_jump_weapon);
  effects.ReturnBaseFVX("Vortexball_BackGroundFX", Vortexball_BackGroundFX);
  effects.ReturnBaseFVX("Vortexball_Camera", Vortexball_Camera);
  effects.ReturnBaseFVX("Vortexball_Handball", Vortexball_Handball);
  effects.RevertFVX_List(FVXList_Type::BossFight);

  std::vector<Ref<engine::SceneObject>> attacks;  // of the fever: always there, for their particles play for themselves
  effects.RevertFVX_List(attacks, FVXList_Type::Fever);
  FeverAttackFxs.clear();
  for (auto& attack : attacks) {
    attack->SetActive(true);
    auto& particles = FeverAttackFxs.emplace_back();
    for (auto* system : attack->GetAllBelow<engine::ParticleSystem>()) particles.emplace_back(system);
  }
}

void FCCharacterController::SetEffectActive(const std::string& name, bool on) {
  if (baseEffectConfig) baseEffectConfig->SetEffectActiveSelf(name, on);
}

void FCCharacterController::SetVortexball(bool on) {
  for (auto& part : {Vortexball_BackGroundFX, Vortexball_Camera, Vortexball_Handball})
    if (part) part->SetActive(on);
}

template <class T>
void FCCharacterController::InstantiateEffect(Ref<T>& effect, const engine::SceneObject& prefab) {
  if (effect) return;
  effect = engine::Instantiate(prefab, VFXJoint.Get()).template Get<T>();
  effect->Init();
}

void FCCharacterController::InstantiateMagnet(const engine::SceneObject& prefab) { InstantiateEffect(Magnet, prefab); }
void FCCharacterController::InstantiateShield(const engine::SceneObject& prefab) { InstantiateEffect(Shield, prefab); }
void FCCharacterController::InstantiateDoubleCoins(const engine::SceneObject& prefab) {
  InstantiateEffect(DoubleCoin, prefab);
}
void FCCharacterController::InstantiatePower(const engine::SceneObject& prefab) { InstantiateEffect(Power, prefab); }
void FCCharacterController::InstantiateCoinPickup(const engine::SceneObject& prefab) {
  InstantiateEffect(CoinPickup, prefab);
}

void FCCharacterController::ClearRunnerEffectsFromVFXRoot() {
  auto destroy = [](auto& effect) {
    if (effect) engine::Destroy(&effect->Node());
  };
  destroy(CoinPickup);
  destroy(Shield);
  destroy(Magnet);
  destroy(DoubleCoin);
  destroy(Power);
  if (!baseEffectConfig) return;
  baseEffectConfig->DisableAllBossEffect();
  baseEffectConfig->DisableAllBaseEffect();
}

// --- runs ---

void FCCharacterController::OnStartRun(RunnerController& run) { runnerController = run; }

void FCCharacterController::TryExecuteAbility(AbilityName) { engine::Unbuilt("abilities"); }

void FCCharacterController::setSuperJumpWeaponEffect(bool on) {
  if (effect_super_jump_weapon) on ? effect_super_jump_weapon->Play() : effect_super_jump_weapon->Stop();
}

engine::Vec3 SuperpowerController::GetClearPosition() const { return Node().Position(); }

}  // namespace game
