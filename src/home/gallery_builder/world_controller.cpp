/*
 * Runs one world of the builder: its attractions, the clouds over it while locked, and the boss's
 * clips during an upgrade. Init prepares the attractions and collects the targets for combined
 * meshes, OnUpdate moves the attractions and two clip timers on, and Deinit releases what was
 * loaded or combined. Attraction indices are shared between Attractions, attractionTargets_ and
 * the levels passed in, so their order must agree. Worlds without a clouds controller skip the
 * cloud calls.
 */
#include "home/gallery_builder/world_controller.h"

#include "engine/drawing/material.h"
#include "engine/objects/time.h"
#include "home/gallery_builder/builder_data.h"
#include "home/gallery_builder/builder_effect_hook.h"
#include "home/gallery_builder/drawing/combine_meshes_utils.h"

namespace game {

CLASS(BuilderCloudsController);
CLASS(WorldController).MustBind();

namespace {

// True in the frame in which the time is up.
bool CountDown(float& seconds) {
  // A timer at 0 or below is at rest, so the end is reported once. With 0.05 left and frames of
  // 0.03, the first call leaves 0.02 and returns false, the second goes below 0 and returns true,
  // and later ones stop here.
  if (seconds <= 0) return false;
  seconds -= engine::Time::Delta();
  return seconds <= 0;
}

}  // namespace

void BuilderCloudsController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("CloudsRenderers", CloudsRenderers)("CloudsMeshFilters", CloudsMeshFilters)("CloudsMeshes", CloudsMeshes);
  f("LOD0Material", LOD0Material)("LOD1Material", LOD1Material);
}

void BuilderCloudsController::SetBuilderPerformanceSettings(const BuilderPerformanceSettings& settings) {
  UsedMaterial = settings.TransparentMaterialForClouds ? LOD0Material : LOD1Material;
  for (const auto& cloud : CloudsRenderers) cloud->SetSharedMaterial(UsedMaterial);
}

void BuilderCloudsController::SetVisible(bool visible) {
  for (const auto& cloud : CloudsRenderers) cloud->SetEnabled(visible);
}

void BuilderCloudsController::LoadAndShowCloudsMeshes() {
  // Filters and paths are matched by index. A path list that is too short throws at the first
  // filter without one.
  for (size_t i = 0; i < CloudsMeshFilters.size(); ++i) LoadPartMesh(*CloudsMeshFilters[i], CloudsMeshes.at(i));
}

// --- the world ---

void WorldController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Attractions", Attractions).Optional("LockedCloudsController", LockedCloudsController)("Animation", Animation);
  f("LockedCloudsLoopAnimationPath", LockedCloudsLoopAnimationPath);
  f("LockedCloudsMoveAwayAnimationPath", LockedCloudsMoveAwayAnimationPath);
  f("BossFarAnimationCRMDatas", BossFarAnimationCRMDatas)("FullyBuiltWorldEffectHooks", FullyBuiltWorldEffectHooks);
  f("CurrentWorldVisibilityObjects", CurrentWorldVisibilityObjects);
  f("BossDisappearOnUpgradeAnimation", BossDisappearOnUpgradeAnimation);
  f("BossDisappearOnUpgradeClipPath", BossDisappearOnUpgradeClipPath);
  f("BossDisappearOnUpgradeFinishClipPath", BossDisappearOnUpgradeFinishClipPath);
}

void WorldController::Init(BuilderData& data, bool lockedWorld, bool isCurrentWorld,
                           const BuilderPerformanceSettings& settings) {
  IsCurrentWorld = isCurrentWorld;
  InitialWorldPosition = Node().Position();
  for (const auto& attraction : Attractions) {
    attraction->Init(data, lockedWorld, settings);
    // One new list is appended for each attraction, which keeps attractionTargets_ in step with
    // Attractions.
    PrepareComponentsForCombineMeshes(attraction->Node(), data.BuilderMaterials, attractionTargets_.emplace_back());
  }
  for (const auto& hook : FullyBuiltWorldEffectHooks) hook->Init(lockedWorld, settings);
  if (LockedCloudsController) LockedCloudsController->SetBuilderPerformanceSettings(settings);
  // Both calls append to the same list, first the targets for the builder materials and then those
  // for the clouds.
  PrepareComponentsForCombineMeshes(Node(), data.BuilderMaterials, worldTargets_);
  PrepareComponentsForCombineMeshes(Node(), data.BuilderAllCloudsMaterials, worldTargets_);
}

void WorldController::Deinit() {
  TryUnloadAnimationClips();
  bossClip_.Release();
  ReleaseUsedMeshes();
  DestroyCombinedMeshesForAttractions();
  DestroyCombinedMeshesForWorlds();
  for (const auto& attraction : Attractions) attraction->Deinit();
}

void WorldController::OnUpdate() {
  for (const auto& attraction : Attractions) attraction->OnUpdate();
  // Both timers are set by RunWorldUnlockCloudsClip. The first lets go of the clip that was faded
  // out; the second unloads the clips once the move-away clip has had its full length.
  if (CountDown(BlendTime)) BlendingClip.Release();
  if (CountDown(DisposeClipTimer)) TryUnloadAnimationClips();
}

void WorldController::SetWorldVisibility(bool visible) {
  // The exchange stores the new state and yields the old one, so a call without a change ends
  // here. As IsVisible starts out true, a first call with true does nothing.
  if (std::exchange(IsVisible, visible) == visible) return;
  // Another world is switched as a whole. For the current world the node is left alone, and only
  // the listed objects are switched.
  if (!IsCurrentWorld) return Node().SetActive(visible);
  for (const auto& object : CurrentWorldVisibilityObjects) object->SetActive(visible);
}

// --- attractions ---

void WorldController::SetInitialAttractionLevels() {
  for (const auto& attraction : Attractions) attraction->SetLevel(0);
}

void WorldController::SetFinalAttractionLevels() {
  for (const auto& attraction : Attractions) attraction->SetFinalLevel();
}

void WorldController::SetAttractionLevels(const Levels& levels) {
  // There must be a level for each attraction: a shorter list throws when it runs out, and surplus
  // levels are ignored.
  for (size_t i = 0; i < Attractions.size(); ++i) Attractions[i]->SetLevel(levels.at(i));
}

void WorldController::SpawnFulyBuiltWorldIdleEffects() {
  for (const auto& hook : FullyBuiltWorldEffectHooks) hook->SpawnEffect();
}

void WorldController::PlayAllRaccoonsAnimations(RaccoonMode mode, const Levels& levels) {
  for (size_t i = 0; i < Attractions.size(); ++i) Attractions[i]->PlayRaccoonsAnimations(mode, levels.at(i));
}

void WorldController::OnUpgradeStart(int attractionIndex, const Levels& levels) {
  // The levels already hold the new value, so 1 is taken off to name the level being left: going
  // from 2 to 3 passes 2.
  Attractions.at(size_t(attractionIndex))->OnUpgradeStart(levels.at(size_t(attractionIndex)) - 1);
  PlayBossCrmClip(BossDisappearOnUpgradeClipPath);
}

void WorldController::OnUpgradeFinish(int attractionIndex) {
  Attractions.at(size_t(attractionIndex))->OnUpgradeFinish();
  // Uses the same bossClip_ as the start of the upgrade, so the two boss clips share one slot.
  PlayBossCrmClip(BossDisappearOnUpgradeFinishClipPath);
}

void WorldController::HandleRaccoonsAnimationsOnUpgrade(int attractionIndex, int levelIndex) {
  Attractions.at(size_t(attractionIndex))->HandleRaccoonsAnimationsOnUpgrade(levelIndex);
}

// --- clouds ---

void WorldController::LoadAndShowCloudsMeshes() {
  if (LockedCloudsController) LockedCloudsController->LoadAndShowCloudsMeshes();
}

void WorldController::HideLockedClouds() {
  if (LockedCloudsController) LockedCloudsController->SetVisible(false);
}

void WorldController::RunWorldLockedCloudsClip() {
  if (LockedCloudsController) CurrentlyRunningClip.Play(*Animation, LockedCloudsLoopAnimationPath);
}

void WorldController::RunWorldUnlockCloudsClip() {
  constexpr float kBlendSeconds = 0.3f;
  if (!LockedCloudsController) return;
  // The order matters here. Once BlendingClip is empty, the swap moves the running clip into it,
  // where it stays loaded while it fades out, and leaves CurrentlyRunningClip free for the new
  // one. Without the release, the swap would bring an older clip back as the running one.
  BlendingClip.Release();
  std::swap(BlendingClip, CurrentlyRunningClip);
  if (!CurrentlyRunningClip.Load(*Animation, LockedCloudsMoveAwayAnimationPath)) return;
  // If a loop clip was running and the new clip lasts 4 seconds, the loop is released after 0.3
  // seconds and the new clip after 4. If none was running, BlendTime is 0: the fade takes no time
  // and the first timer stays at rest.
  DisposeClipTimer = CurrentlyRunningClip.State().Length();
  BlendTime = BlendingClip ? kBlendSeconds : 0;
  Animation->CrossFade(CurrentlyRunningClip.State().Name(), BlendTime);
}

void WorldController::TryUnloadAnimationClips() {
  CurrentlyRunningClip.Release();
  BlendingClip.Release();
}

// --- the boss ---

void WorldController::PlayBossCrmClip(const std::string& clipPath) {
  bossClip_.Play(*BossDisappearOnUpgradeAnimation, clipPath);
}

engine::SceneObject* WorldController::GetFarAnimationCRM(int farIndex) {
  // The cast makes a negative index huge, so it fails this test too and ends in the fallback
  // below.
  if (size_t(farIndex) < BossFarAnimationCRMDatas.size()) return BossFarAnimationCRMDatas[size_t(farIndex)].Get();
  BlLog::ErrorT("WorldController", "CRM is null. Please check WorldController.BossClipDatas for index {0}", farIndex);
  return &Node();
}

}  // namespace game
