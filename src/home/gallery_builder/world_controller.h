#pragma once
#include <string>
#include <vector>

#include "home/gallery_builder/animations_helper.h"
#include "home/gallery_builder/attraction_controller.h"
#include "home/hub/boss_animation_crm_source.h"

namespace game {

// The clouds over a locked world. Unused in this edition.
class BuilderCloudsController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void SetBuilderPerformanceSettings(const BuilderPerformanceSettings& settings);
  void SetVisible(bool visible);
  void LoadAndShowCloudsMeshes();
  const std::vector<engine::Ref<engine::MeshFilter>>& GetCloudsMeshFilters() const { return CloudsMeshFilters; }

  engine::Ref<engine::Material> UsedMaterial;

 private:
  std::vector<engine::Ref<engine::MeshRenderer>> CloudsRenderers;
  std::vector<engine::Ref<engine::MeshFilter>> CloudsMeshFilters;
  std::vector<std::string> CloudsMeshes;  // a path for each filter
  engine::Ref<engine::Material> LOD0Material, LOD1Material;
};

// One world of the attraction builder; BuilderLogic makes and drives it. Its many parts are drawn as one mesh for each
// material: of the whole world when that is finished or locked, and of each attraction while it is being built. The
// nodes of the attractions lie where the world's does.
//
//   world_controller.cpp         levels, upgrades, clouds, the boss's places
//   world_controller_meshes.cpp  combining, and the cache of combined worlds
class WorldController : public engine::Component, public IBossAnimationCRMSource {
 public:
  using Levels = std::vector<int>;  // by attraction

  void Describe(engine::Fields&) override;
  void Init(BuilderData& data, bool lockedWorld, bool isCurrentWorld, const BuilderPerformanceSettings& settings);
  void Deinit();
  void OnUpdate();
  void SetWorldVisibility(bool visible);

  void SetInitialAttractionLevels();
  void SetFinalAttractionLevels();
  void SetAttractionLevels(const Levels& levels);
  void SpawnFulyBuiltWorldIdleEffects();
  void PlayAllRaccoonsAnimations(RaccoonMode mode, const Levels& levels);

  // --- upgrades; the levels hold the new one already ---
  void OnUpgradeStart(int attractionIndex, const Levels& levels);
  void OnUpgradeFinish(int attractionIndex);
  void HandleRaccoonsAnimationsOnUpgrade(int attractionIndex, int levelIndex);

  // --- meshes ---
  void CombineMeshesPerWorld(int worldIndex, bool fullyBuilt, bool withClouds);  // or reads them from the cache
  void CombineMeshesPerAttraction(int specificAttractionIndex);                  // -1: all
  void DecombineMeshesForAttractionAndShowUpgradeMeshes(int attractionIndex, int nextLevelIndex);
  void DestroyCombinedMeshesForAttractions();
  void DestroyCombinedMeshesForWorlds();
  static std::string GetCachedMeshPath(int worldIndex, bool fullyBuilt, const std::string& materialName);

  // --- clouds ---
  void LoadAndShowCloudsMeshes();
  void HideLockedClouds();
  void RunWorldLockedCloudsClip();
  void RunWorldUnlockCloudsClip();
  void TryUnloadAnimationClips();

  engine::SceneObject* GetFarAnimationCRM(int farIndex) override;  // its own node, with an error line, for a bad index
  engine::SceneObject* GetRoot() override { return &Node(); }

  std::vector<engine::Ref<AttractionController>> Attractions;
  engine::Vec3 InitialWorldPosition{0};

 private:
  using Filters = std::vector<engine::Ref<engine::MeshFilter>>;
  using Materials = std::vector<engine::Ref<engine::Material>>;

  static void PrepareComponentsForCombineMeshes(engine::SceneObject& parent, const Materials& materials,
                                                Filters& targets);
  void LoadParts(const AttractionController::Pairs& parts, Filters& loaded);
  void Combine(const Filters& sources, const Filters& targets, bool markNoLongerReadable);
  void ReleaseUsedMeshes();
  bool TryUseCachedMeshes(int worldIndex, bool fullyBuilt, bool withClouds);
  bool CacheMeshes(int worldIndex, bool fullyBuilt, bool withClouds) const;
  std::string ListCachedMeshes(int worldIndex, bool fullyBuilt, bool withClouds) const;
  void PlayBossCrmClip(const std::string& clipPath);

  engine::Ref<BuilderCloudsController> LockedCloudsController;
  engine::Ref<engine::ClipAnimation> Animation;  // moves the clouds
  std::string LockedCloudsLoopAnimationPath, LockedCloudsMoveAwayAnimationPath;
  std::vector<engine::Ref<engine::SceneObject>> BossFarAnimationCRMDatas;
  std::vector<engine::Ref<BuilderEffectHook>> FullyBuiltWorldEffectHooks;
  std::vector<engine::Ref<engine::SceneObject>> CurrentWorldVisibilityObjects;
  engine::Ref<engine::ClipAnimation> BossDisappearOnUpgradeAnimation;
  std::string BossDisappearOnUpgradeClipPath, BossDisappearOnUpgradeFinishClipPath;

  bool IsVisible = true, IsCurrentWorld = false;
  LoadedClip CurrentlyRunningClip, BlendingClip, bossClip_;
  float BlendTime = 0;         // seconds until the blending clip goes
  float DisposeClipTimer = 0;  // and until the running one does; 0 while it stays
  // What the combined meshes are put on: each is named after its material, and drawn with it.
  Filters worldTargets_;
  std::vector<Filters> attractionTargets_;
  Filters CombineUsedMeshFilters;  // parts that have their own mesh now
};

}  // namespace game
