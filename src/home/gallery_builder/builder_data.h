#pragma once
#include <string>
#include <vector>

#include "data/assets/asset_reference.h"
#include "engine/geometry/math.h"
#include "home/builder/attraction_catalog.h"
#include "home/gallery_builder/builder_performance_settings.h"

namespace engine {
class AnimationClip;
class Material;
}  // namespace engine

namespace game {

class BossData;
class RaccoonTypeData;
class WorldController;

using ClipReferences = std::vector<AssetReferenceT<engine::AnimationClip>>;

struct CameraZoomData {
  engine::Vec3 TargetPoint{0};  // what the camera looks at while it is close
  float ZoomPathDistance = 0;   // and from how far
  DESCRIBE(TargetPoint, ZoomPathDistance)
};

// One attraction, apart from its look. Points are those of the scene while its world is shown.
struct AttractionData {
  std::string Name;  // for whoever edits the file
  int WorldIndex = 0;
  int AttractionIndex = 0;
  int LevelsCount = 0;  // its upgrades and one
  engine::Vec3 UpgradeButtonPosition{0};
  std::vector<engine::Vec3> MultiplierVfxOrigins;  // both by the level before an upgrade
  std::vector<CameraZoomData> CameraZoomDatas;
  DESCRIBE(Name, WorldIndex, AttractionIndex, LevelsCount, UpgradeButtonPosition, MultiplierVfxOrigins, CameraZoomDatas)
};

ENUM(CharacterAnimationType, Intro, Outro)

// How a certain number of characters come and go: a clip for each of them.
struct CharactersAnimationClipsData {
  std::string Name;
  float IntroAnimationDuration = 0, OutroAnimationDuration = 0;  // seconds
  ClipReferences IntroAnimationClips, OutroAnimationClips;
  DESCRIBE(Name, IntroAnimationDuration, OutroAnimationDuration, IntroAnimationClips, OutroAnimationClips)
};

// The material of parts whose name ends in the appendix, which begins with "_".
struct BuilderSpecificMaterialData {
  std::string AppendixString;
  engine::Ref<engine::Material> Material;
  DESCRIBE(AppendixString, Material)
};

// All that is authored for the attraction builder: content/attractions/data.json. It also owns the copies of its
// materials that parts are drawn with: of each a dirty one ("non-final") and a clean one ("final").
class BuilderData : public engine::Asset, public AttractionCatalog<AttractionData> {
 public:
  void Describe(engine::Fields&) override;

  BossData* TryGetBossDataForWorld(int worldIndex) const;  // null, with an error line, when it has none
  const ClipReferences& GetCharacterAnimationClips(int charactersCount, CharacterAnimationType type,
                                                   float& duration) const;

  void LoadWorldsAssetsToMemory();
  void UnloadWorldsAssetsFromMemory();
  int GetAttractionLevelsCount(int worldIndex, int attractionIndex) const;  // as the loaded template has them

  void SetBuilderPerformanceSettingsAndInitMaterials(const BuilderPerformanceSettings& settings);  // earlier copies end
  engine::Material& DefaultBuilderMaterial() const { return GetMaterial(false); }
  engine::Material& GetMaterial(bool finalLevel) const;
  engine::Material& GetMaterialForNodeName(std::string_view nodeName, bool finalLevel) const;
  void GetDirtValuesFromBuilderMaterial(engine::Color& dirtColor, float& dirtContrast) const;

  std::vector<engine::Ref<engine::Material>> BuilderAllCloudsMaterials;
  float CameraZoomOutEventTriggerTimeBeforeVfxMultiplier = 0;  // seconds
  float DirtContrastFinal = 0, DirtAlphaFinal = 0;
  std::vector<engine::Ref<RaccoonTypeData>> RaccoonsDatas;
  ClipReferences CharacterUpgradeAnimationClips;
  std::vector<engine::Ref<engine::SceneObject>> UpgradeEffects;  // an anchor's name ends in the number of one, from 1

  std::vector<engine::Ref<WorldController>> WorldPrefabs;  // while they are loaded
  // The dirty and the clean default, then the dirty specific ones, then the clean ones.
  std::vector<engine::Ref<engine::Material>> BuilderMaterials;

 private:
  void AddMaterial(const engine::Material& original, bool finalLevel, bool curvedTriplanar);

  engine::Ref<engine::Material> _DefaultBuilderLOD1Material, _DefaultBuilderMaterial;
  std::vector<BuilderSpecificMaterialData> SpecificMaterialDatas;
  std::vector<engine::Ref<BossData>> bossData_;                     // by world
  std::vector<CharactersAnimationClipsData> charactersAnimations_;  // the first is for one character
  BuilderPerformanceSettings settings_;
};

}  // namespace game
