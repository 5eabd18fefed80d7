#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/geometry/curve.h"
#include "engine/objects/component.h"
#include "runner/character/add_ons/joints_controller.h"
#include "runner/character/add_ons/material_values.h"
#include "runner/character/enums.h"
#include "runner/powers/weapons/anchor_map.h"
#include "runner/track/enums.h"

namespace engine {
class ClipAnimation;
class ParticleSystem;
class Shader;
class StatePlayer;
}  // namespace engine
namespace sequencing {
class PloverSequence;
}

namespace game {

class AbilityComponent;
class AddOnController;
class CharacterBaseFVXConfig;
class CharacterFigure;
class EffectController;
class KiteController;
class MagnetEffectController;
class ParticleSystemComponent;
class ParticleSystemEffect;
class RunnerController;
class SkinData;
class SnowballController;
class SuperpowerController;
enum class Quality : int;

// An effect that a hero's clips bring forth while he mends an attraction.
struct CharacterAnimationUpgradeVfxBaseData {
  std::string EditorName, ParentName;
  engine::Vec3 Offset{0};
  bool DontParent = false;  // it stays where it came forth
  engine::Ref<engine::SceneObject> VfxPrefab;
  DESCRIBE(EditorName, ParentName, Offset, DontParent, VfxPrefab)
};
struct CharacterAnimationUpgradeVfxData {
  engine::Ref<engine::SceneObject> Parent;
  CharacterAnimationUpgradeVfxBaseData BaseData;
  DESCRIBE(Parent, BaseData)
};

// The root of a hero's model (content/characters/hero.json): its joints and renderers, and the effects that hang on
// them. Any of the effects may be missing. His CharacterInstance makes it and calls OnAwake.
//
//   fc_character_controller.cpp            setting up, runs, his place
//   fc_character_controller_effects.cpp    effects by their names, those of runs, those of his weapon
//   fc_character_controller_materials.cpp  hologram, glow, colours, shadow
class FCCharacterController : public engine::Component {
 public:
  template <class T>
  using Ref = engine::Ref<T>;
  using Prefab = const engine::SceneObject&;

  FCCharacterController();
  ~FCCharacterController() override;
  void Describe(engine::Fields&) override;
  static FCCharacterController& Load(const FCCharacterController& model);  // a copy in the scene
  void OnAwake();
  void OnDestroy() override;
  void OnLateUpdate();
  void SetCharacterActive(bool on);
  void SetCharacterState(bool on) { SetCharacterActive(on); }
  void EnableRenderers(bool /*on*/) {}  // he is seen in snowballs and teleports too
  JointsController& GetJointsController() { return jointsController; }
  std::vector<Ref<engine::Renderer>> AllRenderers() const;
  void TryEnableSpecialItem(bool on);
  void SetVfxVisible(bool on);
  void RefreshState();  // hides the skates and their effects
  void HideLightRoot();

  // --- runs ---
  void OnStartRun(RunnerController& run);
  void OnEndRun();
  void TryExecuteAbility(AbilityName name);
  engine::SceneObject* GetAnchor(ActorAnchorType type) const;  // null when he has none
  engine::Vec3 GetAnchorPosition(ActorAnchorType type) const;  // his own place then

  // --- his place, and the builder ---
  void RecordCurCharacterPos();
  void ResetCurCharacterPos();
  void BuilderSetPos(engine::Vec3 position, engine::Vec3 scale, engine::Vec3 rotation);
  void PlayKiteCOntrollerUpgradeAnim();
  void SetKitePosAndRotate(engine::Vec3 position, engine::Vec3 rotation);
  void DestroyKiteExitBuilder();
  void OnSpawnBuilderVfx(int index);

  // --- effects that he always carries ---
  void InitEffect();  // makes those that his configuration names
  void SetEffectActive(const std::string& name, bool on);
  void SetQTEEffectActive(const std::string& name, bool on);
  void HideAllBossFVXList();
  void setSuperJumpWeaponEffect(bool on);
  void SetSuperJumpEffectEnable(bool on);
  void ShowVortexball() { SetVortexball(true); }  // turns around him while he uses the sword
  void HideVortexball() { SetVortexball(false); }
  void OnTransitionToFever();
  void HideFeverScenceFxs();
  void ChangeEffect(int itemId);  // his blows get the effects that weapon_config names for the item
  void ChangeEffectTAttackVfx(const std::vector<Ref<engine::SceneObject>>& prefabs);

  // --- effects of runs; each is made from its template unless he has it ---
  void InstantiateMagnet(Prefab prefab);
  void InstantiateShield(Prefab prefab);
  void InstantiateDoubleCoins(Prefab prefab);
  void InstantiatePower(Prefab prefab);
  void InstantiateCoinPickup(Prefab prefab);
  void InstantiateVertigo(Prefab prefab);
  void InstantiateSmack(Prefab prefab);
  void InstantiateFloorFallSmoke(Prefab prefab);
  void InstantiateHitSmoke(Prefab prefab);
  void InstantiateRopeSparks(Prefab prefab);
  void InstantiateFireworks(Prefab prefab);
  void InstantiateWaterSplash(Prefab prefab);
  void InstantiateCheckpointHit(Prefab prefab, CharacterType type);
  void InstantiateSaveMeCharge(Prefab prefab, CharacterType type);
  void InstantiateSuperpower(Prefab prefab);
  void InstantiateKite(Prefab prefab);
  void InstantiateKiteWithoughtParent(Prefab prefab);
  void InstantiateSnowball(Prefab prefab);
  void ClearRunnerEffectsFromVFXRoot();  // all but the kite and the snowball
  void EnableEffects() { SetRunEffectsActive(true); }
  void DisableEffects() { SetRunEffectsActive(false); }
  void ResetCheckpointHit();

  // --- materials ---
  void EnableGlow(bool on);
  void ChangeMaterialRenderQueue(bool overTunnel);
  void ToggleBuilderMaterials(bool on);
  void SetColorValues(engine::Color light, engine::Color wrap) { RendererMaterialPairs.SetColorValues(light, wrap); }
  void ResetColorValues() { RendererMaterialPairs.ResetColorValues(); }

  // --- parts that the player doesn't own show as a hologram; masks are bits of SkinPartType ---
  void ChangeToHologramMaterials();
  void ChangeToNormalMaterials();
  void DisableHologram(engine::Renderer& renderer);
  void LockParts(int ownedParts);
  void UpdateHologramBasedOnUnlockedSkinParts();
  void FullyLockCharacter();
  void AnimateLockedSkinParts();  // one frame of their pulse
  void SetLockedPartsHologramToValue(float value);
  void SetHologramAnimationParameters(float lerp, float intensity, float speed, const engine::Curve& up,
                                      const engine::Curve& down);
  void EnableLockedSkinPartsAnimation(bool on) { CanAnimateLockedSkinParts = on; }
  void ShowOnlySkinPart(SkinPartType part, engine::Shader& maskShader);
  static bool HasFlag(int mask, SkinPartType part) { return mask & int(part); }

  // --- the shadow of his own shape, at high quality ---
  void EnableShadow(Quality quality) { EnableCustomShadow(quality, nullptr, true); }
  void EnableCustomShadow(Quality quality, engine::Material* material, bool force);  // null: his own
  void DisableShadow();
  void SetShadowValues(float groundHeight, float distance);  // at the distance 1 it has faded away
  bool IsShadowEnabled = false;

  // --- authored ---
  Ref<SkinData> skinData;
  Ref<engine::ClipAnimation> Animation;           // plays the clips of his state machine
  Ref<engine::ClipAnimation> nullSkateAnimation;  // does so while he is on a skate
  Ref<CharacterFigure> figure;
  Ref<engine::SceneObject> CharacterTransform;  // moved by the run
  Ref<engine::SceneObject> SkateTransform;
  Ref<engine::SceneObject> RootJoint, JointsRoot, BodyJoint, HeadJoint, VFXJoint, AddonJoint, JetBikeJoint;
  Ref<engine::SceneObject> LeftFootJoint, RightFootJoint, LeftHandJoint, RightHandJoint;
  Ref<engine::SceneObject> AnimationCameraTransform;  // the camera of his clips
  Ref<engine::SceneObject> AnimationCameraAttribute;  // its height is that camera's angle / 100
  Ref<engine::Renderer> BodyRenderer, HeadRenderer, GearBodyRenderer, SpecialItemRenderer, EyeRendererL, EyeRendererR;
  std::vector<Ref<engine::Renderer>> GearHeadRenderers;
  Ref<engine::Material> ShadowMaterial;  // his own copy from OnAwake on
  JointsController jointsController;
  // His poses in menus; rotations in degrees.
  engine::Vec3 m_MainPos{0}, m_MainRot{0}, m_FightPos{0}, m_FightRot{0}, m_SaveMePos{0}, m_SaveMeRot{0};
  engine::Vec3 m_SkinPos{0}, m_SkinRot{0};
  float m_MainScale = 1, m_FightScale = 1, m_SkinScale = 1;

  // --- effects ---
  std::unique_ptr<CharacterBaseFVXConfig> baseEffectConfig;  // his own copy
  Ref<MagnetEffectController> Magnet;
  Ref<EffectController> Shield, DoubleCoin, Power;
  Ref<ParticleSystemEffect> CoinPickup;
  Ref<engine::ParticleSystem> Vertigo, Smack, FloorFallSmoke, HitSmoke, RopeSparks, Fireworks;
  Ref<sequencing::PloverSequence> WaterSplash, CheckpointHit, SaveMeCharge;
  Ref<ParticleSystemComponent> effect_CheckPoint_start, effect_CheckPoint_loop, effect_rush_pomen, effect_smoke;
  Ref<ParticleSystemComponent> effect_super_jump, effect_super_jump_weapon, effect_idle_fire, effect_saveme;
  Ref<ParticleSystemComponent> PreAttackVfx, PreAttackVfx1;
  Ref<engine::SceneObject> effect_rush_01, effect_rush_02, effect_rush_03, Go_Effect;
  std::vector<Ref<engine::SceneObject>> AttackVfx;
  std::vector<std::vector<Ref<engine::ParticleSystem>>> FeverAttackFxs;
  Ref<engine::StatePlayer> FireBallVfx;
  Ref<engine::SceneObject> Vortexball_BackGroundFX, Vortexball_Camera, Vortexball_Handball;
  Ref<SuperpowerController> superpowerController;
  Ref<KiteController> kiteController;
  Ref<SnowballController> snowballController;
  std::vector<Ref<AddOnController>> ActiveAddOns;  // those that take his colours: the jetbike
  Ref<RunnerController> runnerController;          // since a run began

 private:
  void FitSkeleton();
  void InitRenderers();
  void SetVortexball(bool on);
  void SetRunEffectsActive(bool on);
  void PutInHand(sequencing::PloverSequence& effect, const char* actorList, engine::SceneObject& hand);
  void SetShadowMaterial(engine::Material* material);
  template <class F>
  void ForEachSkinMaterial(bool withEyes, F&& change);

  Ref<CharacterBaseFVXConfig> authoredEffects_;
  std::vector<Ref<engine::SceneObject>> SkateList, SkateEffectList;
  Ref<engine::SceneObject> CrystalGlow, LightRoot, Effect_EnvironmentW_anJie, Effect_Scene_wanjie2;
  Ref<sequencing::PloverSequence> seq_TransitionToFever;
  std::vector<Ref<engine::SceneObject>> handEffects_;  // parts of run effects that were moved to his hands
  std::vector<AnchorMap> m_AnchorMaps;
  Ref<AbilityComponent> m_AbilityComponent;  // during a run
  std::vector<CharacterAnimationUpgradeVfxData> CharacterAnimationUpgradeVfxDatas;
  std::vector<std::pair<Ref<engine::SceneObject>, Ref<engine::SceneObject>>> BuilderVfxInstances;  // template, copy
  engine::Vec3 CharacterOldPos{0}, CharacterOldRot{0};

  Ref<engine::Material> EyeMaterial;
  std::vector<Ref<engine::Renderer>> ShadowRenderers;
  RendererMaterialTable RendererMaterialPairs;
  bool awake_ = false;

  int CurrentSkinPartTypes = 0;  // those that he owns
  bool Locked = false;           // all of him is a hologram
  bool CanAnimateLockedSkinParts = true;
  bool AnimationDown = false;
  float LerpForHologramAnimation = 0;  // of the pulse's half, 0 to 1
  float HologramAnimationIntensity = 1, HologramAnimationSpeed = 1.5f;
  engine::Curve HologramAnimationCurveUp = engine::Curve::EaseInOut(0, 0, 1, 1);
  engine::Curve HologramAnimationCurveDown = engine::Curve::EaseInOut(0, 1, 1, 0);
};

}  // namespace game
