/*
 * Sets up a hero's model, ties it to a run and moves it about, including in the builder. Authored
 * fields come in through Describe; OnAwake then works on them once and has to run before the rest,
 * since it makes the private shadow material and, through InitEffect, the effect configuration.
 * OnStartRun and OnEndRun bracket the time in which abilities can be executed. The builder's calls
 * move the hero and his kite, and his clips ask by index for upgrade effects, which are made at
 * first need and kept for reuse until OnDestroy.
 */
#include "runner/character/fc_character_controller.h"

#include "characters/skins/character_skin_group.h"
#include "engine/clips/clip_animation.h"
#include "engine/drawing/material.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/assert.h"
#include "home/gallery_builder/builder_effect_controller.h"
#include "runner/character/character_figure.h"
#include "runner/character/superpowers/superpower_controller.h"
#include "runner/core/runner_controller.h"
#include "runner/effects/character_base_fvx_config.h"
#include "runner/effects/particle_system_component.h"
#include "runner/powers/weapons/ability_component.h"
#include "runner/track/triggers/kite_controller.h"
#include "sequencing/plover_sequence.h"

namespace game {

using engine::SceneObject;
using engine::Vec3;

// Makes the method callable by this string, which is how clips bring forth the upgrade effects.
// The string has to stay as it is even if the method gets another name.
CLASS(FCCharacterController).Call("OnSpawnBuilderVfx", &FCCharacterController::OnSpawnBuilderVfx);

// Defined here and not in the header because the unique_ptr to CharacterBaseFVXConfig needs the
// complete type, which the header merely declares.
FCCharacterController::FCCharacterController() = default;
FCCharacterController::~FCCharacterController() = default;

void FCCharacterController::Describe(engine::Fields& f) {
  Component::Describe(f);
  // "BaseEffectConfig" fills authoredEffects_, not the public baseEffectConfig; InitEffect makes
  // the latter as a copy of it.
  f("SkinData", skinData)("BaseEffectConfig", authoredEffects_)("Animation", Animation);
  f("nullSkateAnimation", nullSkateAnimation)("CharacterFigure", figure)("CharacterTransform", CharacterTransform);
  f("SkateTransform", SkateTransform)("SkateList", SkateList)("SkateEffectList", SkateEffectList);
  f("RootJoint", RootJoint)("JointsRoot", JointsRoot)("BodyJoint", BodyJoint)("HeadJoint", HeadJoint);
  f("VFXJoint", VFXJoint)("AddonJoint", AddonJoint)("JetBikeJoint", JetBikeJoint);
  f("LeftFootJoint", LeftFootJoint)("RightFootJoint", RightFootJoint);
  f("LeftHandJoint", LeftHandJoint)("RightHandJoint", RightHandJoint);
  f("JointsController", jointsController)("m_AnchorMaps", m_AnchorMaps);
  f("AnimationCameraTransform", AnimationCameraTransform)("AnimationCameraAttribute", AnimationCameraAttribute);

  f("BodyRenderer", BodyRenderer)("HeadRenderer", HeadRenderer)("GearBodyRenderer", GearBodyRenderer);
  f("GearHeadRenderers", GearHeadRenderers)("SpecialItemRenderer", SpecialItemRenderer);
  f("EyeRendererL", EyeRendererL)("EyeRendererR", EyeRendererR)("EyeMaterial", EyeMaterial);
  f("ShadowMaterial", ShadowMaterial)("ShadowRenderers", ShadowRenderers);

  f("effect_CheckPoint_start", effect_CheckPoint_start)("effect_CheckPoint_loop", effect_CheckPoint_loop);
  f("effect_rush_pomen", effect_rush_pomen)("seq_TransitionToFever", seq_TransitionToFever);
  f("Effect_EnvironmentW_anJie", Effect_EnvironmentW_anJie)("Effect_Scene_wanjie2", Effect_Scene_wanjie2);
  f("CrystalGlow", CrystalGlow)("LightRoot", LightRoot);
  f("CharacterAnimationUpgradeVfxDatas", CharacterAnimationUpgradeVfxDatas);

  f("m_MainPos", m_MainPos)("m_MainRot", m_MainRot)("m_MainScale", m_MainScale);
  f("m_FightPos", m_FightPos)("m_FightRot", m_FightRot)("m_FightScale", m_FightScale);
  f("m_SaveMePos", m_SaveMePos)("m_SaveMeRot", m_SaveMeRot);
  f("m_SkinPos", m_SkinPos)("m_SkinRot", m_SkinRot)("m_SkinScale", m_SkinScale);
}

// --- setting up ---

FCCharacterController& FCCharacterController::Load(const FCCharacterController& model) {
  // Copies the whole object that the model sits on. The copy isn't set up yet: its owner still has
  // to call OnAwake.
  return *engine::Instantiate(model.Node()).Get<FCCharacterController>();
}

void FCCharacterController::OnAwake() {
  // A second call returns here. Without this the shadow material would be copied again, and the
  // first copy would be lost to OnDestroy.
  if (std::exchange(awake_, true)) return;
  FitSkeleton();
  for (auto& eye : {EyeRendererL, EyeRendererR})
    if (eye) eye->SetSharedMaterial(EyeMaterial);
  InitRenderers();  // before the shadow joins their materials, or each would get a copy of it
  figure->Init(RendererMaterialPairs);
  // From here on the member is a copy of his own, and OnDestroy has to free it.
  ShadowMaterial = ShadowMaterial->Copy();
  SetShadowValues(Node().Position().y, 0);
  TryEnableSpecialItem(false);
  InitEffect();
  Node().SetLayerBelow(Node().layer);  // the camera of menus sees only this layer
}

// All heroes have the same joints, but each his own proportions: those that his body's mesh was made for.
void FCCharacterController::FitSkeleton() {
  // The bones' places share one space, while a joint wants its place relative to its parent, hence
  // the subtraction. A bone at (0, 1.5, 0) whose parent is at (0, 1, 0) gets (0, 0.5, 0); a bone
  // whose parent isn't in the list keeps its place as it is. This holds for joints without
  // rotation or scale above them. Each bone needs a joint of its name below JointsRoot, as the
  // result of FindBelow is used unchecked.
  const std::vector<engine::MeshBone>& bones = BodyRenderer->Get<engine::SkinnedMeshRenderer>()->mesh->Bones();
  for (const engine::MeshBone& bone : bones) {
    const auto parent = std::ranges::find(bones, bone.Parent, &engine::MeshBone::Name);
    JointsRoot->FindBelow(bone.Name)->SetLocalPosition(bone.At - (parent == bones.end() ? Vec3(0) : parent->At));
  }
}

void FCCharacterController::OnDestroy() {
  // Effects with DontParent have no parent, so they wouldn't vanish together with the hero and are
  // destroyed one by one.
  for (auto& [prefab, effect] : std::exchange(BuilderVfxInstances, {}))
    if (effect) engine::Destroy(effect.Get());
  // Before OnAwake the member still refers to the authored material, which isn't his to destroy;
  // awake_ tells the two cases apart.
  if (awake_ && ShadowMaterial) engine::Destroy(ShadowMaterial.Get());
}

void FCCharacterController::OnLateUpdate() {
  figure->ShowFlash();
  if (superpowerController) superpowerController->OnLateUpdate();
}

void FCCharacterController::SetCharacterActive(bool on) { Node().SetActive(on); }

void FCCharacterController::TryEnableSpecialItem(bool on) {
  if (SpecialItemRenderer) SpecialItemRenderer->Node().SetActive(on);
}

void FCCharacterController::SetVfxVisible(bool on) {
  VFXJoint->SetActive(on);
  if (CrystalGlow) CrystalGlow->SetActive(on);
}

void FCCharacterController::RefreshState() {
  for (auto& skate : SkateList) skate->SetActive(false);
  for (auto& effect : SkateEffectList) effect->SetActive(false);
}

void FCCharacterController::HideLightRoot() {
  if (LightRoot) LightRoot->SetActive(false);
}

// --- runs ---

void FCCharacterController::OnStartRun(RunnerController& run) {
  runnerController = run;
  m_AbilityComponent = Node().GetBelow<AbilityComponent>();
  if (m_AbilityComponent) m_AbilityComponent->Init(run);
}

void FCCharacterController::OnEndRun() {
  // The member is emptied before Dispose, so TryExecuteAbility does nothing from here on, and a
  // second OnEndRun doesn't dispose again.
  if (auto abilities = std::exchange(m_AbilityComponent, nullptr)) abilities->Dispose();
  for (auto& effect : {PreAttackVfx, PreAttackVfx1})
    if (effect) effect->Stop();
  figure->Reset();
}

void FCCharacterController::TryExecuteAbility(AbilityName name) {
  if (m_AbilityComponent) m_AbilityComponent->Execute(name);
}

SceneObject* FCCharacterController::GetAnchor(ActorAnchorType type) const { return FindAnchor(m_AnchorMaps, type); }

Vec3 FCCharacterController::GetAnchorPosition(ActorAnchorType type) const {
  const SceneObject* anchor = GetAnchor(type);
  return (anchor ? *anchor : Node()).Position();
}

// --- his place, and the builder ---

void FCCharacterController::RecordCurCharacterPos() {
  // The place is kept in the world, the rotation relative to the parent. Scale isn't recorded, so
  // whoever changes it through BuilderSetPos sets it back himself.
  CharacterOldPos = Node().Position();
  CharacterOldRot = Node().LocalEuler();
}

void FCCharacterController::ResetCurCharacterPos() {
  Node().SetPosition(CharacterOldPos);
  Node().SetLocalEuler(CharacterOldRot);
}

void FCCharacterController::BuilderSetPos(Vec3 position, Vec3 scale, Vec3 rotation) {
  Node().SetPosition(position);
  Node().SetLocalScale(scale);
  Node().SetLocalEuler(rotation);
}

void FCCharacterController::PlayKiteCOntrollerUpgradeAnim() {
  if (kiteController) kiteController->KiteUpgrade_Anim();
}

void FCCharacterController::SetKitePosAndRotate(Vec3 position, Vec3 rotation) {
  if (!kiteController) return;
  kiteController->Node().SetPosition(position);
  kiteController->Node().SetLocalEuler(rotation);
}

void FCCharacterController::DestroyKiteExitBuilder() {
  // Destroys the kite's whole object, not just the controller on it.
  if (kiteController) engine::Destroy(&kiteController->Node());
}

void FCCharacterController::OnSpawnBuilderVfx(int index) {
  const int count = int(CharacterAnimationUpgradeVfxDatas.size());
  // With three entries the valid indices are 0 to 2.
  Assert::IsTrue(index >= 0 && index < count, "There is no upgrade effect {0}: {1} has {2}", index, Name(), count);
  const auto& [parent, data] = CharacterAnimationUpgradeVfxDatas[size_t(index)];
  // Copies are kept by template, not by index: two entries with the same VfxPrefab share one copy,
  // which moves to whichever asked last.
  auto made = std::ranges::find_if(BuilderVfxInstances, [&data](auto& pair) { return pair.first == data.VfxPrefab; });
  if (made == BuilderVfxInstances.end())
    made = BuilderVfxInstances.emplace(made, data.VfxPrefab, engine::Instantiate(*data.VfxPrefab));
  SceneObject& effect = *made->second;
  // Parent, place and scale are set on reuse too, since the copy may have served another entry
  // before.
  effect.SetParent(data.DontParent ? nullptr : parent.Get(), false);
  // Without a parent, local means world, so the joint's place is added: a joint at (1, 2, 0) and
  // an Offset of (0, 0.5, 0) give (1, 2.5, 0). With a parent the Offset alone is enough, and the
  // effect follows the joint.
  effect.SetLocalPosition(data.DontParent ? parent->Position() + data.Offset : data.Offset);
  effect.SetLocalScale(parent->WorldScale());
  // Called for a reused copy as well, not just for a new one.
  if (auto* controller = effect.Get<BuilderEffectController>()) controller->OnSpawn();
}

}  // namespace game
