// The effects on a hero's model: those that he always carries, and those that he gets for a run.
#include "data/assets/rz_resource_manager.h"
#include "data/config/item_tables.h"
#include "engine/clips/state_player.h"
#include "engine/drawing/particle_system.h"
#include "engine/objects/scene_object.h"
#include "engine/platform/log.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/snowball_controller.h"
#include "runner/character/superpowers/hero_superpower_controllers.h"
#include "runner/effects/character_base_fvx_config.h"
#include "runner/effects/effect_controller.h"
#include "runner/effects/particle_system_component.h"
#include "runner/effects/particle_system_effect.h"
#include "runner/track/triggers/kite_controller.h"
#include "sequencing/plover_sequence.h"

namespace game {

using engine::Ref;
using engine::SceneObject;

namespace {

// True when it was made now.
template <class T>
bool Make(Ref<T>& effect, const SceneObject& prefab, const Ref<SceneObject>& joint) {
  // An effect that he still has is kept and the template ignored. Callers use the result to run
  // Init or Play on a fresh copy alone.
  if (effect) return false;
  // The template needs a T on its root object. A null joint leaves the copy without a parent.
  effect = engine::Instantiate(prefab, joint.Get()).Get<T>();
  return true;
}

template <class... T>
void DestroyEach(const Ref<T>&... effects) {
  // The references have different types, so they are brought to their common base first. The
  // members themselves aren't reset: Make can replace an effect later because a Ref to a destroyed
  // object tests as empty.
  for (engine::Component* effect : std::initializer_list<engine::Component*>{effects.Get()...})
    if (effect) engine::Destroy(&effect->Node());
}

void DestroyAll(std::vector<Ref<SceneObject>>& objects) {
  // The list is emptied before the first object goes, so nobody finds half-destroyed entries in
  // it.
  for (auto& object : std::exchange(objects, {}))
    if (object) engine::Destroy(object.Get());
}

}  // namespace

// --- by their names ---

void FCCharacterController::InitEffect() {
  // Switching effects on and off works on this copy, so heroes that share the authored
  // configuration don't disturb one another.
  baseEffectConfig = authoredEffects_->Copy();
  CharacterBaseFVXConfig& effects = *baseEffectConfig;
  // The root and the dictionary come before the lookups by name below.
  effects.SetRootInfo(Node());
  effects.InitBaseEffectDic();
  // The names must match those in the configuration. A hero may lack an effect, which is why the
  // methods that use these members test them first.
  effects.ReturnBaseFVX("KnifeLight1_Effect", PreAttackVfx);
  effects.ReturnBaseFVX("KnifeLight2_Effect", PreAttackVfx1);
  effects.ReturnBaseFVX("FireBall_Effect", FireBallVfx);
  effects.ReturnBaseFVX("Rush_start_Effect", effect_rush_01);
  effects.ReturnBaseFVX("Rush_loop_Effect", effect_rush_02);
  effects.ReturnBaseFVX("Rush_end_Effect", effect_rush_03);
  effects.ReturnBaseFVX("Smoke_Effect", effect_smoke);
  effects.ReturnBaseFVX("IdelFire_Effect", effect_idle_fire);
  // The numbers run crosswise: SuperJump2 is the effect of the jump itself, SuperJump1 that of the
  // weapon.
  effects.ReturnBaseFVX("SuperJump2_Effect", effect_super_jump);
  effects.ReturnBaseFVX("SuperJump1_Effect", effect_super_jump_weapon);
  effects.ReturnBaseFVX("Revive_Effect", effect_saveme);
  effects.ReturnBaseFVX("Vortexball_BackGroundFX", Vortexball_BackGroundFX);
  effects.ReturnBaseFVX("Vortexball_Camera", Vortexball_Camera);
  effects.ReturnBaseFVX("Vortexball_Handball", Vortexball_Handball);
  effects.ReturnBaseFVX("GO_FVX", Go_Effect);
  effects.RevertFVX_List(FVXList_Type::BossFight);

  std::vector<Ref<SceneObject>> attacks;  // a fever's blows: always there, since their particles play by themselves
  effects.RevertFVX_List(attacks, FVXList_Type::Fever);
  // Entry i of FeverAttackFxs holds the particle systems of the i-th blow. Two blows with three
  // and one systems give lists of the sizes 3 and 1, and a blow without systems still gets an
  // empty list, so the indices keep matching.
  FeverAttackFxs.clear();
  for (auto& attack : attacks) {
    attack->SetActive(true);
    auto& particles = FeverAttackFxs.emplace_back();
    for (auto* system : attack->GetAllBelow<engine::ParticleSystem>()) particles.emplace_back(system);
  }
  RefreshState();
}

void FCCharacterController::SetEffectActive(const std::string& name, bool on) {
  // Needs InitEffect to have run, as baseEffectConfig is null until then; the same goes for the
  // two methods below.
  baseEffectConfig->SetEffectActiveSelf(name, on);
}

void FCCharacterController::SetQTEEffectActive(const std::string& name, bool on) {
  baseEffectConfig->SetBossEffectActiveSelf(name, on);
}

void FCCharacterController::HideAllBossFVXList() { baseEffectConfig->DisableAllBossEffect(); }

void FCCharacterController::SetVortexball(bool on) {
  for (auto& part : {Vortexball_BackGroundFX, Vortexball_Camera, Vortexball_Handball})
    if (part) part->SetActive(on);
}

void FCCharacterController::setSuperJumpWeaponEffect(bool on) {
  if (effect_super_jump_weapon) on ? effect_super_jump_weapon->Play() : effect_super_jump_weapon->Stop();
}

void FCCharacterController::SetSuperJumpEffectEnable(bool on) {
  // Off does nothing here: an effect that is playing isn't stopped.
  if (!on || !effect_super_jump) return;
  effect_super_jump->Node().SetActive(false);  // from its start
  effect_super_jump->Play();
}

void FCCharacterController::OnTransitionToFever() {
  if (seq_TransitionToFever) seq_TransitionToFever->Play(true, false);
}

void FCCharacterController::HideFeverScenceFxs() {
  for (auto& effect : {Effect_EnvironmentW_anJie, Effect_Scene_wanjie2})
    if (effect) effect->SetActive(false);
}

// --- of his blows; they are where his clips have moved him ---

void FCCharacterController::ChangeEffect(int itemId) {
  const weapon_config* row = weapon_configMgr::Find(itemId);
  // An unknown id leaves before anything is destroyed, so he keeps the effects of his former
  // weapon.
  if (!row) return engine::LogError("weapon_config找不到id:" + std::to_string(itemId));
  std::vector<Ref<SceneObject>> prefabs;
  for (const std::string* name : {&row->knifeLight1, &row->knifeLight2, &row->knifeLight3, &row->knifeLight4})
    prefabs.emplace_back(RZResourceManager::Instance().LoadEffect(*name));
  ChangeEffectTAttackVfx(prefabs);
}

void FCCharacterController::ChangeEffectTAttackVfx(const std::vector<Ref<SceneObject>>& prefabs) {
  // The former weapon's effects go first, or they would pile up under VFXJoint with each change.
  DestroyAll(AttackVfx);
  for (auto& prefab : prefabs) {
    // A missing template leaves no gap: if the second of four is null, the third ends up at index
    // 1 of AttackVfx.
    if (!prefab) continue;
    SceneObject& effect = engine::Instantiate(*prefab, VFXJoint.Get());
    // Drops whatever pose the template's root was saved with, so the effect sits exactly on the
    // joint.
    effect.SetLocalPose(engine::Vec3(0), engine::kNoRotation, engine::Vec3(1));
    // Hidden until a blow shows it.
    effect.SetActive(false);
    AttackVfx.emplace_back(effect);
  }
}

// --- of runs ---

void FCCharacterController::InstantiateMagnet(Prefab prefab) {
  // Init runs once per copy; asking again while he has the magnet changes nothing. The next four
  // methods work alike.
  if (Make(Magnet, prefab, VFXJoint)) Magnet->Init();
}

void FCCharacterController::InstantiateShield(Prefab prefab) {
  if (Make(Shield, prefab, VFXJoint)) Shield->Init();
}

void FCCharacterController::InstantiateDoubleCoins(Prefab prefab) {
  if (Make(DoubleCoin, prefab, VFXJoint)) DoubleCoin->Init();
}

void FCCharacterController::InstantiatePower(Prefab prefab) {
  if (Make(Power, prefab, VFXJoint)) Power->Init();
}

void FCCharacterController::InstantiateCoinPickup(Prefab prefab) {
  if (Make(CoinPickup, prefab, VFXJoint)) CoinPickup->Init();
}

void FCCharacterController::InstantiateVertigo(Prefab prefab) { Make(Vertigo, prefab, VFXJoint); }
void FCCharacterController::InstantiateSmack(Prefab prefab) { Make(Smack, prefab, VFXJoint); }
void FCCharacterController::InstantiateFloorFallSmoke(Prefab prefab) { Make(FloorFallSmoke, prefab, VFXJoint); }
void FCCharacterController::InstantiateHitSmoke(Prefab prefab) { Make(HitSmoke, prefab, VFXJoint); }
void FCCharacterController::InstantiateRopeSparks(Prefab prefab) { Make(RopeSparks, prefab, VFXJoint); }
void FCCharacterController::InstantiateWaterSplash(Prefab prefab) { Make(WaterSplash, prefab, VFXJoint); }

void FCCharacterController::InstantiateFireworks(Prefab prefab) {
  // The same guard as in Make, but written out, because Instantiate gets a third argument here
  // that Make doesn't pass.
  if (!Fireworks) Fireworks = engine::Instantiate(prefab, VFXJoint.Get(), true).Get<engine::ParticleSystem>();
}

void FCCharacterController::InstantiateCheckpointHit(Prefab prefab, CharacterType type) {
  // While the effect exists, a later call with another type is ignored, and the sequence isn't
  // played again.
  if (!Make(CheckpointHit, prefab, VFXJoint)) return;
  // The part moves to the hand before Play, so the sequence starts with it in place.
  PutInHand(*CheckpointHit, "HandEffect", *RightHandJoint);
  // The hero's name picks what the sequence plays: for CharacterType::Selka it is "Selka". Names
  // in the sequence and in the enum have to agree.
  CheckpointHit->Play(engine::NameOf(type), true);
}

void FCCharacterController::InstantiateSaveMeCharge(Prefab prefab, CharacterType type) {
  if (!Make(SaveMeCharge, prefab, VFXJoint)) return;
  PutInHand(*SaveMeCharge, "HandEffect1", *RightHandJoint);
  PutInHand(*SaveMeCharge, "HandEffect2", *LeftHandJoint);
  SaveMeCharge->Play(engine::NameOf(type), true);
}

void FCCharacterController::PutInHand(sequencing::PloverSequence& effect, const char* actorList, SceneObject& hand) {
  const auto* actors = effect.GetActorListParameter(actorList);
  // A sequence without such a list, or with an empty one, is left as it is.
  if (!actors || actors->empty()) return;
  actors->front()->SetParent(&hand, false);
  // The part no longer hangs below its effect and wouldn't be destroyed with it, so it is noted
  // here for ClearRunnerEffectsFromVFXRoot.
  handEffects_.push_back(actors->front());
}

void FCCharacterController::InstantiateSuperpower(Prefab prefab) {
  if (!Make(superpowerController, prefab, VFXJoint)) return;
  superpowerController->Init(*JointsRoot, *BodyJoint, *AddonJoint, *LeftHandJoint, *RightHandJoint);
  // One kind of superpower uses a board, and his special item serves as that board. For other
  // controllers the cast gives null and the item is left alone.
  auto* withBoard = dynamic_cast<PimmiSuperpowerController*>(superpowerController.Get());
  if (withBoard && SpecialItemRenderer) withBoard->SetBoard(SpecialItemRenderer->Node());
}

void FCCharacterController::InstantiateKite(Prefab prefab) {
  // A new kite starts hidden; one that he already has keeps its state.
  if (Make(kiteController, prefab, AddonJoint)) kiteController->Node().SetActive(false);
}

// Shares kiteController with InstantiateKite, so whichever comes first decides where the kite
// hangs until it is destroyed. Here it has no parent and isn't hidden.
void FCCharacterController::InstantiateKiteWithoughtParent(Prefab prefab) { Make(kiteController, prefab, nullptr); }

void FCCharacterController::InstantiateSnowball(Prefab prefab) {
  Make(snowballController, prefab, AddonJoint);
  // Runs even if the ball was there already, to hand it the effect of the current run.
  // SaveMeCharge has to be made before this, otherwise Init gets null.
  snowballController->Init(SaveMeCharge.Get());  // the ball outlasts a run, that effect doesn't
}

void FCCharacterController::ClearRunnerEffectsFromVFXRoot() {
  DestroyEach(CoinPickup, superpowerController, Vertigo, Smack, FloorFallSmoke, HitSmoke, WaterSplash, RopeSparks,
              CheckpointHit, SaveMeCharge, Fireworks, Shield, Magnet, DoubleCoin, Power);
  // These hang on the hands, so destroying CheckpointHit and SaveMeCharge above doesn't reach
  // them.
  DestroyAll(handEffects_);
  // Null if InitEffect hasn't run yet; then there are no carried effects to switch off. Those are
  // merely disabled, not destroyed, because they belong to the hero and not to the run.
  if (!baseEffectConfig) return;
  baseEffectConfig->DisableAllBossEffect();
  baseEffectConfig->DisableAllBaseEffect();
  baseEffectConfig->DisableAllFeverEffect();
}

void FCCharacterController::SetRunEffectsActive(bool on) {
  // Just these two are switched; the other run effects keep their state.
  if (Vertigo) Vertigo->Node().SetActive(on);
  if (CheckpointHit) CheckpointHit->Node().SetActive(on);
}

void FCCharacterController::ResetCheckpointHit() {
  // Plays the sequence's "Stop" and keeps the object, so the effect can be used again in the same
  // run.
  if (CheckpointHit) CheckpointHit->Play("Stop", true);
}

}  // namespace game
