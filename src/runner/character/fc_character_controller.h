#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/component.h"
#include "runner/track/enums.h"

namespace engine {
class ParticleSystem;
}
namespace sequencing {
class PloverSequence;
}

namespace game {

class CharacterBaseFVXConfig;
class EffectController;
class KiteController;
class MagnetEffectController;
class ParticleSystemComponent;
class ParticleSystemEffect;
class RunnerController;
class SnowballController;
class SuperpowerController;

// A hero's figure: its joints, and the effects that hang on them. Any of the effects may be missing.
class FCCharacterController : public engine::Component {
 public:
  template <class T>
  using Ref = engine::Ref<T>;

  FCCharacterController();
  ~FCCharacterController() override;
  void Describe(engine::Fields&) override;
  void InitEffect();  // makes the effects that his configuration names
  void OnStartRun(RunnerController& run);
  void OnEndRun() {}
  void EnableEffects() {}
  void DisableEffects() {}
  void SetEffectActive(const std::string& name, bool on);
  void EnableRenderers(bool /*on*/) {}
  void ResetCheckpointHit() {}
  void setSuperJumpWeaponEffect(bool on);
  void SetSuperJumpEffectEnable(bool /*on*/) {}
  void ShowVortexball() { SetVortexball(true); }  // turns around him while he uses the sword
  void HideVortexball() { SetVortexball(false); }
  void OnTransitionToFever() {}
  void HideFeverScenceFxs() {}
  void TryExecuteAbility(AbilityName);

  // What he carries in runs only. Each is made from its template unless he has it.
  void InstantiateMagnet(const engine::SceneObject& prefab);
  void InstantiateShield(const engine::SceneObject& prefab);
  void InstantiateDoubleCoins(const engine::SceneObject& prefab);
  void InstantiatePower(const engine::SceneObject& prefab);
  void InstantiateCoinPickup(const engine::SceneObject& prefab);
  void ClearRunnerEffectsFromVFXRoot();
  void ChangeMaterialRenderQueue(bool /*overTunnel*/) {}
  void SetShadowValues(float /*height*/, float /*distance*/) {}  // of the ground; how far above it he is, in quarters

  Ref<engine::SceneObject> CharacterTransform;  // moved by the run
  Ref<engine::SceneObject> RootJoint, BodyJoint, HeadJoint, VFXJoint, AddonJoint, SkateTransform;
  Ref<engine::SceneObject> AnimationCameraTransform;  // where his clips put the camera
  Ref<engine::SceneObject> AnimationCameraAttribute;  // carries its field of view, divided by 100
  Ref<MagnetEffectController> Magnet;
  Ref<EffectController> Shield, DoubleCoin, Power;
  Ref<ParticleSystemEffect> CoinPickup;
  Ref<engine::ParticleSystem> Vertigo, FloorFallSmoke, HitSmoke, RopeSparks;
  Ref<sequencing::PloverSequence> WaterSplash, CheckpointHit, SaveMeCharge;
  Ref<ParticleSystemComponent> effect_CheckPoint_start, effect_CheckPoint_loop;
  Ref<ParticleSystemComponent> effect_rush_pomen, effect_smoke, effect_super_jump_weapon, effect_idle_fire;
  Ref<engine::SceneObject> effect_rush_01, effect_rush_02, effect_rush_03;
  Ref<engine::ParticleSystem> PreAttackVfx;
  std::vector<Ref<engine::SceneObject>> AttackVfx;
  std::vector<std::vector<Ref<engine::ParticleSystem>>> FeverAttackFxs;
  Ref<engine::SceneObject> FireBallVfx;
  Ref<engine::SceneObject> Vortexball_BackGroundFX, Vortexball_Camera, Vortexball_Handball;
  Ref<game::SuperpowerController> superpowerController;
  Ref<game::KiteController> kiteController;
  Ref<game::SnowballController> snowballController;
  Ref<RunnerController> runnerController;  // since a run began

 private:
  void SetVortexball(bool on);
  template <class T>
  void InstantiateEffect(Ref<T>& effect, const engine::SceneObject& prefab);
  Ref<CharacterBaseFVXConfig> authoredEffects_;
  std::unique_ptr<CharacterBaseFVXConfig> baseEffectConfig;  // his own
};

}  // namespace game
