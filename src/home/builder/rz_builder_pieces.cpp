#include "home/builder/rz_builder_pieces.h"

#include "engine/clips/clip_animation.h"
#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"
#include "engine/objects/scene_object.h"

namespace game {

using engine::AnimationClip;
using engine::ClipAnimation;

CLASS(RZBuilderAnimController);
CLASS(RZBuilderEnemyController);
CLASS(RZBuilderAnimationController)
    .Call("ResetVisiblePrefabsBuffer", &RZBuilderAnimationController::ResetVisiblePrefabsBuffer)
    .Call("ClearVisiblePrefabs", &RZBuilderAnimationController::ClearVisiblePrefabs);

namespace {

// In place of whatever plays. Nothing happens when one of the two is missing.
void Play(ClipAnimation* animation, AnimationClip* clip) {
  if (animation && clip) animation->PlayAlone(animation->AddClip(*clip).Name());
}

}  // namespace

void RZBuilderAnimController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("CustomIdleAnimClipPath", CustomIdleAnimClipPath)("MeshRoot", MeshRoot)("meshrenderer", meshrenderer);
  f("FVXRoot", FVXRoot);
}

void RZBuilderAnimController::InitController() {
  SelfAnimation = Get<ClipAnimation>();
  if (SelfAnimation && !CustomIdleAnimClipPath.empty())
    IdleAnimationClip = engine::Resources::Load<AnimationClip>(CustomIdleAnimClipPath);
}

void RZBuilderAnimController::PlayIdleAnim() { Play(SelfAnimation.Get(), IdleAnimationClip.Get()); }

void RZBuilderAnimController::SetUpgradeAnimClip(AnimationClip* clip) { UpgradeAnimationClip = clip; }

void RZBuilderAnimController::PlayUpgradeAnim() { Play(SelfAnimation.Get(), UpgradeAnimationClip.Get()); }

void RZBuilderAnimController::SetMat(engine::Material* material) {
  if (!meshrenderer) return;
  meshrenderer->SetSharedMaterials({meshrenderer->SharedMaterials().size(), engine::Ref<engine::Material>(material)});
}

void RZBuilderAnimController::SetFVXRootState(bool on) {
  if (FVXRoot) FVXRoot->SetActive(on);
}

void RZBuilderAnimController::SetMeshShown(bool shown) {
  if (MeshRoot)
    MeshRoot->SetActive(shown);
  else if (auto* renderer = Get<engine::Renderer>())
    renderer->SetEnabled(shown);
}

void RaccoonInfo::Describe(engine::Fields& f) {
  f("prefabName", prefabName)("LocalPosition", LocalPosition)("LocalRotation", LocalRotation)("LocalScale", LocalScale);
  f("DefeatClip", DefeatClip)("IdleClip", IdleClip);
}

void RZBuilderEnemyController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("IdleEffectRoot", IdleEffectRoot)("DefeatEffectRoot", DefeatEffectRoot)("Anim", Anim);
}

void RZBuilderEnemyController::InitEnemy(AnimationClip* idle, AnimationClip* defeat) {
  idleClip_ = idle;
  defeatClip_ = defeat;
}

void RZBuilderEnemyController::SetEnemyState(bool defeated) {
  if (IdleEffectRoot) IdleEffectRoot->SetActive(Anim && !defeated);
  if (DefeatEffectRoot) DefeatEffectRoot->SetActive(Anim && defeated);
  Play(Anim.Get(), (defeated ? defeatClip_ : idleClip_).Get());
}

void RZBuilderAnimationController::RegisterUpgradeAction(engine::Delegate<void()> reset,
                                                         engine::Delegate<void()> clear) {
  ResetVisiblePrefabs = std::move(reset);
  ClearOldVisiblePrefabs = std::move(clear);
}

void RZBuilderAnimationController::ResetVisiblePrefabsBuffer() {
  if (ResetVisiblePrefabs) ResetVisiblePrefabs();
}

void RZBuilderAnimationController::ClearVisiblePrefabs() {
  if (ClearOldVisiblePrefabs) ClearOldVisiblePrefabs();
}

void RZBuilderAnimationController::SetAndPlayAnimClip(AnimationClip* clip) { Play(Get<ClipAnimation>(), clip); }

}  // namespace game
