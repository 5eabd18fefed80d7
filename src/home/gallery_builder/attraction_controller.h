#pragma once
#include <string>
#include <vector>

#include "engine/objects/component.h"

namespace engine {
class Material;
class MeshFilter;
class MeshRenderer;
}  // namespace engine

namespace game {

class BuilderData;
class BuilderEffectHook;
class RaccoonBuilderController;
class RaccoonCrmAnimationsController;
struct BuilderPerformanceSettings;

// SpawnForIntroOnLow: only those that are marked for it.
ENUM(RaccoonMode, Spawn, SpawnForIntroOnLow, Despawn)

// What an attraction shows at one level, and how the upgrade that ends this level is staged. Unused in this edition.
struct AttractionLevel {
  using Nodes = std::vector<engine::Ref<engine::SceneObject>>;
  using Parts = std::vector<engine::Ref<engine::MeshRenderer>>;

  void Describe(engine::Fields&);
  void Init(const BuilderData& data, const BuilderPerformanceSettings& settings);
  void OnUpdate();
  void SetVisible(bool visible);

  std::string Name;  // for whoever edits the file
  std::string UpgradeAnimationPath;
  Nodes CharacterUpgradeCrms;        // where the characters work
  Nodes CharacterUpgradeAnimClips;   // what tells each of them his clip
  float MultiplierVfxStartTime = 0;  // seconds into the upgrade's clip
  Nodes UpgradeEffectsCrms;          // where its effects are; the first child of each says when it is seen
  std::vector<engine::Ref<RaccoonCrmAnimationsController>> RaccoonCrmAnimationControllers;
  Parts Renderers;                           // a part may belong to several levels
  std::vector<std::string> RenderersMeshes;  // a path for each of them
  Parts UpgradedRenderers;                   // those that the upgrade cleans

  bool IsVisible = false;
  Nodes UpgradeEffectsCrmsAnimClips;  // those first children; empty references for anchors without one
};

// One attraction of the attraction builder. It shows one level at a time, each part dirty or clean. During an upgrade
// the parts that are cleaned have materials of their own, so that only their dirt fades. Its world drives it.
class AttractionController : public engine::Component {
 public:
  struct MeshFilterRendererPair {
    engine::Ref<engine::MeshFilter> MeshFilter;
    engine::Ref<engine::MeshRenderer> MeshRenderer;
    std::string MeshPath;
  };
  using Pairs = std::vector<MeshFilterRendererPair>;

  void Describe(engine::Fields&) override;
  void Init(BuilderData& data, bool lockedWorld, const BuilderPerformanceSettings& settings);
  void Deinit();
  void OnUpdate();

  // --- levels ---
  int LastLevel() const { return int(Levels.size()) - 1; }
  void SetLevel(int levelIndex);
  void SetFinalLevel() { SetLevel(LastLevel()); }
  void ShowRenderers(int levelIndex) { Levels.at(size_t(levelIndex)).SetVisible(true); }
  void HideAllRenderers();
  AttractionLevel& GetAddedLevel(int levelIndex);  // adds empty ones up to it
  Pairs GetVisibleMeshFiltersAndRenderers() const;
  Pairs GetMeshFiltersAndRenderersForLevel(int levelIndex) const;

  // --- upgrades ---
  void OnUpgradeStart(int upgradingLevelIndex);  // the level that is left
  void OnUpgradeFinish();                        // the parts get shared materials again at the next SetLevel
  void GetDirtValuesFromBuilderMaterial(engine::Color& dirtColor, float& dirtContrast) const;
  void SetDirtParametersToUpgradeMaterials(float dirtAlpha, float dirtContrast);
  void SetShineParametersToUpgradeMaterials(int levelIndex, engine::Color color);
  // These two change shared materials, and so all that is drawn with them.
  void SetShineParametersToAttractionMaterials(int levelIndex, engine::Color color);
  void SetReflectionParametersToAttractionMaterials(int levelIndex, engine::Color color, engine::Vec4 tilingOffset);

  // --- raccoons ---
  void PlayRaccoonsAnimations(RaccoonMode mode, int levelIndex);
  void HandleRaccoonsAnimationsOnUpgrade(int levelIndex);  // those of the level before go, unless this one keeps them
  void SetRaccoonsShadowVisible(bool visible, int levelIndex);
  RaccoonBuilderController* GetRaccoon(int levelIndex, int raccoonIndex) const;

  std::vector<AttractionLevel> Levels;

 private:
  const AttractionLevel& Level(int index) const { return Levels.at(size_t(index)); }
  bool WasCleanedBefore(const engine::Ref<engine::MeshRenderer>& part, int levelIndex) const;

  std::vector<engine::Ref<BuilderEffectHook>> EffectHooks;
  engine::Ref<BuilderData> Data;
  std::vector<engine::Ref<engine::Material>> UpgradeMaterials;
};

}  // namespace game
