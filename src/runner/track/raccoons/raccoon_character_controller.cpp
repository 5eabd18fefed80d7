#include "runner/track/raccoons/raccoon_character_controller.h"

#include "animation/animation_state_machine.h"
#include "engine/drawing/material.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/objects/scene_object.h"
#include "foundation/util/static_random.h"
#include "home/builder/builder_helper.h"
#include "runner/character/add_ons/add_on_controller.h"
#include "runner/effects/environment_config.h"

namespace game {

using engine::SceneObject;

CLASS(RaccoonCharacterController);

namespace {

constexpr float kDefeatDelay = 0.2f;  // seconds from the blow to the flight, for a hero who runs at kDelaySpeed
constexpr float kDelaySpeed = 12;
constexpr float kFlightSpeed = 18;  // the clips of the flights are made for a hero who runs so fast
constexpr int kPlainFlights = 3, kAllFlights = 7, kNoFlight = -1;
constexpr float kBigEffectScale = 2.2f;

void MoveEye(engine::Material& eye, const SceneObject& joint) {
  static const engine::ShaderName picture("_MainTex");
  eye.SetTiling(picture, joint.LocalScale(), engine::Vec2(joint.LocalPosition()) * engine::Vec2(-100, 100));
}

}  // namespace

void RaccoonCharacterController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("RaccoonASM", RaccoonASM)("RaccoonAnimationController", raccoonAnimationController);
  f("RootJoint", RootJoint)("AnimatedJoint", AnimatedJoint)("ColliderJoint", ColliderJoint);
  f("LeftHandJoint", LeftHandJoint)("RightHandJoint", RightHandJoint)("BodyRenderers", BodyRenderers);
  f("HitEffectColor", HitEffectColor)("HitEffectCurve", HitEffectCurve)("HitEffectDuration", HitEffectDuration);
  f("EyeMaterial", EyeMaterial)("EyesRenderer", EyesRenderer)("EyeRendererL", EyeRendererL)("EyeRendererR",
                                                                                            EyeRendererR);
  f("LeftEyeCustomDataJoint", LeftEyeCustomDataJoint)("RightEyeCustomDataJoint", RightEyeCustomDataJoint);
  f("OskarElectricityBallPrefab", OskarElectricityBallPrefab)("PimmiHitEffectPrefab", PimmiHitEffectPrefab);
  f("JointsController", jointsController)("RaccoonAddOnsReferences", RaccoonAddOnsReferences);
  f("RenderersQualityManager", renderersQualityManager)("withCollision", withCollision);
}

void RaccoonCharacterController::OnDestroy() {
  engine::Destroy(leftEyeMaterial_);
  engine::Destroy(rightEyeMaterial_);
}

void RaccoonCharacterController::Preload() {
  SetEyesMaterials();
  if (renderersQualityManager.QualityRendererPairs.empty()) renderersQualityManager.ClassifyRenderers(Node());
  if (auto* body = Node().GetBelow<engine::SkinnedMeshRenderer>(); body && jointsController.Joints.empty()) {
    jointsController.Joints = body->bones;  // they are made when it wakes, so content can't name them
    if (!LeftHandJoint) LeftHandJoint = body->Node().FindBelow("HandL");
    if (!RightHandJoint) RightHandJoint = body->Node().FindBelow("HandR");
  }
  raccoonAnimationController->InitializeASM(*RaccoonASM);
  SetShadowPosition(0);  // each value takes its memory when it is first set
  SetFlashing(0, engine::kWhite);
  SetEnvironmentColors({});
}

void RaccoonCharacterController::Init(bool enableAnimation, float shadowYOffset, game::RaccoonType type,
                                      std::optional<RaccoonLevel> level) {
  if (!std::exchange(inited_, true)) {
    SetEyesMaterials();
    RaccoonType = type;
    raccoonAnimationController->SetEnabled(enableAnimation);
    if (enableAnimation) raccoonAnimationController->InitializeASM(*RaccoonASM);
  }
  if (level) raccoonAnimationController->SetRaccoonLevel(*level);
  if (enableAnimation) SetIdleAnimation();
  fliesIn_ = -1;
  HitEffectTimer = 1;
  SetShadowPosition(shadowYOffset);
  SetFlashing(0, engine::kWhite);
}

void RaccoonCharacterController::Reset() {
  UnEquipAllAddOns();
  TryEnableShadow(true);
  for (auto& [character, effect] : superpowerHitEffects_) effect->SetActive(false);
}

void RaccoonCharacterController::OnUpdate(float deltaTime) {
  if (fliesIn_ >= 0 && (fliesIn_ -= deltaTime) < 0) DelayPlay();
  if (raccoonAnimationController->Running()) raccoonAnimationController->OnUpdate(deltaTime);
  if (leftEyeMaterial_ && LeftEyeCustomDataJoint) MoveEye(*leftEyeMaterial_, *LeftEyeCustomDataJoint);
  if (rightEyeMaterial_ && RightEyeCustomDataJoint) MoveEye(*rightEyeMaterial_, *RightEyeCustomDataJoint);
  if (HitEffectTimer < 1) {
    HitEffectTimer = std::min(HitEffectTimer + deltaTime / HitEffectDuration, 1.0f);
    SetFlashing(HitEffectCurve.Evaluate(HitEffectTimer), HitEffectColor.Evaluate(HitEffectTimer));
  }
}

// --- what it does ---

void RaccoonCharacterController::SetIdleAnimation() {
  RaccoonAnimationController& animation = *raccoonAnimationController;
  animation.SetAnimationType(RaccoonAnimationType::JackHammer);
  SetAnimationState(AnimationState::Idle);
  animation.animationStateMachine->SetASMPlaySpeed(1);
  animation.OnUpdate(0.01f);                      // the step that enters a state doesn't move its time
  animation.OnUpdate(StaticRandom::NextFloat());  // no two of them in step
  animation.Animation->Sample();                  // back from its last flight, also while nobody sees it
  animation.Animation->onlySeen = true;
}

void RaccoonCharacterController::PlayRecover() {
  SetAnimationState(AnimationState::Recover);
  PlayHitEffect();
}

void RaccoonCharacterController::PlayDefeat(bool /*knocksIntoScreen*/, int speed) {
  fliesIn_ = speed > 0 ? kDefeatDelay * kDelaySpeed / float(speed) : kDefeatDelay;
  flightSpeed_ = std::max(float(speed), kDelaySpeed) / kFlightSpeed;
}

void RaccoonCharacterController::DelayPlay() {
  raccoonAnimationController->animationStateMachine->SetASMPlaySpeed(flightSpeed_);
  StartDefeat(StaticRandom::Next(withCollision ? kAllFlights : kPlainFlights));
}

void RaccoonCharacterController::PlayDefeatNoRandom() { StartDefeat(kNoFlight); }

void RaccoonCharacterController::StartDefeat(int variant) {
  PlayHitEffect();
  raccoonAnimationController->Animation->onlySeen = false;  // what it smashes depends on where it is, seen or not
  raccoonAnimationController->SetAnimationIndex(variant);
  SetAnimationState(AnimationState::Defeat);
}

SceneObject* RaccoonCharacterController::TryGetHitEffect(CharacterType character) const {
  if (character == CharacterType::Oskar) return OskarElectricityBallPrefab.Get();
  return character == CharacterType::Pimmi ? PimmiHitEffectPrefab.Get() : nullptr;
}

void RaccoonCharacterController::SpawnSuperpowerHitEffect(CharacterType character) {
  const SceneObject* original = TryGetHitEffect(character);
  if (!original) return;
  engine::Ref<SceneObject>& effect = superpowerHitEffects_[character];
  if (!effect) {
    effect = engine::Instantiate(*original, AnimatedJoint.Get());
    effect->SetLocalScale(engine::Vec3(RaccoonType == RaccoonType::Big ? kBigEffectScale : 1));
  }
  effect->SetActive(true);
}

// --- what it wears ---

void RaccoonCharacterController::EquipRandomAddOn() {
  if (!RaccoonAddOnsReferences.empty())
    EquipAddOnAndAddToList(StaticRandom::NextElement(RaccoonAddOnsReferences).Get());
}

void RaccoonCharacterController::EquipAddOnAndAddToList(SceneObject* addOnTemplate) {
  if (!addOnTemplate) return;
  for (auto& [original, addOn] : spawnedAddOns_)
    if (original == addOnTemplate) return addOn->EnableAddOns(true);

  const engine::Ref<AddOnController> addOn = engine::Instantiate(*addOnTemplate, &Node()).Get<AddOnController>();
  spawnedAddOns_.emplace_back(addOnTemplate, addOn);
  addOn->OnAwake();
  addOn->Init(jointsController);
  addOn->EnableAddOns(true);
}

void RaccoonCharacterController::UnEquipAllAddOns() {
  for (auto& [original, addOn] : spawnedAddOns_) addOn->EnableAddOns(false);
}

void RaccoonCharacterController::EquipCostumeAndAddToList(engine::Material& costume) {
  for (auto& renderer : BodyRenderers) renderer->SetSharedMaterial(costume);
}

// --- looks ---

// Each eye gets a material of its own, so that they can look different ways.
void RaccoonCharacterController::SetEyesMaterials() {
  if (!EyeMaterial || leftEyeMaterial_) return;
  leftEyeMaterial_ = EyeMaterial->Copy();
  rightEyeMaterial_ = EyeMaterial->Copy();
  if (EyesRenderer) return EyesRenderer->SetSharedMaterials({leftEyeMaterial_, rightEyeMaterial_});
  if (EyeRendererL) EyeRendererL->SetSharedMaterial(leftEyeMaterial_);
  if (EyeRendererR) EyeRendererR->SetSharedMaterial(rightEyeMaterial_);
}

void RaccoonCharacterController::ShowLook() {
  for (auto& renderer : BodyRenderers) renderer->SetValues(look_);
  for (auto& eye : {EyesRenderer, EyeRendererL, EyeRendererR})
    if (eye) eye->SetValues(look_);
}

void RaccoonCharacterController::SetShadowPosition(float y) {
  static const engine::ShaderName shadow("_ShadowOffset");
  look_.SetFloat(shadow, y);
  ShowLook();
}

void RaccoonCharacterController::SetFlashing(float strength, engine::Color color) {
  static const engine::ShaderName share("_FlashMult"), flash("_FlashColor");
  look_.SetFloat(share, strength);
  look_.SetColor(flash, color);
  ShowLook();
}

void RaccoonCharacterController::SetEnvironmentColors(const LightElement& light) {
  static const engine::ShaderName sunny("_LightColor"), shaded("_WrapColor"), front("_FrontMult"), back("_BackMult");
  look_.SetColor(sunny, light.Light);
  look_.SetColor(shaded, light.Dark);
  look_.SetFloat(front, light.FrontLightMult);
  look_.SetFloat(back, light.BackLightMult);
  ShowLook();
  for (auto& [original, addOn] : spawnedAddOns_) addOn->SetColorValues(light.Light, light.Dark);
  for (auto& [type, prop] : raccoonAnimationController->SpawnedProps) prop->SetColorValues(light.Light, light.Dark);
}

void RaccoonCharacterController::ToggleBuilderMaterials(bool builder) {
  for (engine::Renderer* renderer : Node().GetAllBelow<engine::Renderer>()) {
    engine::Material* material = renderer->SharedMaterial();
    if (!material) continue;
    BuilderHelper::SetBuilderEnabledKeyword(*material, builder);
    BuilderHelper::SetIgnoreFogKeyword(*material, !builder);
  }
}

}  // namespace game
