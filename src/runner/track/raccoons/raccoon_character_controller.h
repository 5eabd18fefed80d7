#pragma once
#include "engine/drawing/shader_values.h"
#include "engine/geometry/curve.h"
#include "runner/character/add_ons/joints_controller.h"
#include "runner/character/enums.h"
#include "runner/effects/renderers_quality_manager.h"
#include "runner/track/raccoons/raccoon_animation_controller.h"
#include "runner/track/raccoons/raccoon_animation_events.h"

namespace game {

class AddOnController;
struct LightElement;

// A raccoon's figure: its animation, the flash of a blow, its eyes, what it wears and the light on it. Its owner, an
// obstacle, makes it once, calls Init whenever it is placed, and steps it by the run's clock.
class RaccoonCharacterController : public engine::Component {
 public:
  using AnimationState = RaccoonState;

  void Describe(engine::Fields&) override;
  void OnDestroy() override;
  void Preload();  // then it takes no memory in a run
  // The first call decides on the type, and whether its own machine moves it or somebody else's does.
  void Init(bool enableAnimation, float shadowYOffset, game::RaccoonType type, std::optional<RaccoonLevel> level = {});
  void Reset();
  void OnUpdate(float deltaTime);
  RaccoonAnimationEvents& AnimationEvents() const { return *raccoonAnimationController->raccoonAnimationEvents; }

  void SetAnimationState(AnimationState state) { raccoonAnimationController->SetAnimationState(state, RaccoonType); }
  void SetIdleAnimation();
  void PlayAlert() { raccoonAnimationController->SetAnimationState(AnimationState::Alert); }
  void PlayRecover();
  void PlayDefeat(bool knocksIntoScreen, int speed);  // after a moment, it flies ahead of a hero of that speed
  void PlayDefeatNoRandom();                          // at once; its owner moves it away
  void PlayHitEffect() { HitEffectTimer = 0; }
  void SpawnSuperpowerHitEffect(CharacterType character);
  engine::SceneObject* TryGetHitEffect(CharacterType character) const;  // the template; most heroes have none

  void EquipRandomAddOn();
  void EquipAddOnAndAddToList(engine::SceneObject* addOnTemplate);
  void UnEquipAllAddOns();
  void EquipCostumeAndAddToList(engine::Material& costume);

  void SetShadowPosition(float y);
  void SetFlashing(float strength, engine::Color color);
  void SetEnvironmentColors(const LightElement& light);
  void TryEnableShadow(bool on) { renderersQualityManager.EnableShadows(on); }
  void ToggleBuilderMaterials(bool builder);

  game::RaccoonType RaccoonType = game::RaccoonType::Basic;
  engine::Ref<RaccoonAnimationController> raccoonAnimationController;
  engine::Ref<engine::SceneObject> RootJoint;      // its middle, also while it flies
  engine::Ref<engine::SceneObject> AnimatedJoint;  // within that, what is seen
  engine::Ref<engine::SceneObject> ColliderJoint;  // carries the obstacle's colliders, if there is one
  engine::Ref<engine::SceneObject> LeftHandJoint, RightHandJoint;

 private:
  void DelayPlay();
  void StartDefeat(int variant);
  void SetEyesMaterials();
  void ShowLook();

  // Authored.
  engine::Ref<engine::SceneObject> RaccoonASM;  // a template with the machine and its receiver
  std::vector<engine::Ref<engine::Renderer>> BodyRenderers;
  engine::Gradient HitEffectColor;  // of the flash, over its time
  engine::Curve HitEffectCurve = engine::Curve::Linear(0, 1, 1, 0);
  float HitEffectDuration = 0.1f;  // seconds
  engine::Ref<engine::Material> EyeMaterial;
  engine::Ref<engine::Renderer> EyesRenderer, EyeRendererL, EyeRendererR;  // one for both eyes, or one for each
  // Clips move an eye's picture through the position and scale of these.
  engine::Ref<engine::SceneObject> LeftEyeCustomDataJoint, RightEyeCustomDataJoint;
  engine::Ref<engine::SceneObject> OskarElectricityBallPrefab, PimmiHitEffectPrefab;
  JointsController jointsController;
  std::vector<engine::Ref<engine::SceneObject>> RaccoonAddOnsReferences;
  RenderersQualityManager renderersQualityManager;
  bool withCollision = false;  // it knows all the ways to fly

  float HitEffectTimer = 1;  // 0 to 1
  float fliesIn_ = -1;       // seconds until a beaten one flies
  float flightSpeed_ = 1;
  bool inited_ = false;
  engine::Ref<engine::Material> leftEyeMaterial_, rightEyeMaterial_;
  std::map<CharacterType, engine::Ref<engine::SceneObject>> superpowerHitEffects_;
  std::vector<std::pair<engine::Ref<engine::SceneObject>, engine::Ref<AddOnController>>> spawnedAddOns_;  // by template
  engine::ValueBlock look_;
};

}  // namespace game
