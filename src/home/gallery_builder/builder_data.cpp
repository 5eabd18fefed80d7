/*
 * Answers lookups in the authored builder data and manages what is made from it at run time: the
 * loaded world templates and the material copies. Level counts can be asked for only between
 * LoadWorldsAssetsToMemory and its unloading counterpart. Materials can be fetched only after
 * SetBuilderPerformanceSettingsAndInitMaterials, which fills BuilderMaterials in a fixed order
 * that the getters turn into indices.
 */
#include "home/gallery_builder/builder_data.h"

#include "engine/drawing/material.h"
#include "home/builder/builder_helper.h"
#include "home/gallery_builder/attraction_controller.h"
#include "home/gallery_builder/raccoon_builder_controller.h"
#include "home/gallery_builder/world_controller.h"
#include "runner/boss/boss_data.h"

namespace game {

using engine::Material;

CLASS(BuilderData);

void BuilderData::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("_DefaultBuilderLOD1Material", _DefaultBuilderLOD1Material)("_DefaultBuilderMaterial", _DefaultBuilderMaterial);
  f("BuilderAllCloudsMaterials", BuilderAllCloudsMaterials)("SpecificMaterialDatas", SpecificMaterialDatas);
  f("CameraZoomOutEventTriggerTimeBeforeVfxMultiplier", CameraZoomOutEventTriggerTimeBeforeVfxMultiplier);
  f("DirtContrastFinal", DirtContrastFinal)("DirtAlphaFinal", DirtAlphaFinal)("WorldPaths", WorldPaths);
  f("BossData", bossData_)("RaccoonsDatas", RaccoonsDatas)("Attractions", Attractions);
  f("CharacterUpgradeAnimationClips", CharacterUpgradeAnimationClips);
  f("CharactersAnimationClipsData", charactersAnimations_)("UpgradeEffects", UpgradeEffects);
}

BossData* BuilderData::TryGetBossDataForWorld(int worldIndex) const {
  // The cast turns a negative index into a huge one, so it ends in the error branch too. The
  // message counts worlds from 1.
  if (size_t(worldIndex) < bossData_.size()) return bossData_[size_t(worldIndex)].Get();
  BlLog::ErrorT("BuilderData", "No BossData linked for World {0}", worldIndex + 1);
  return nullptr;
}

const ClipReferences& BuilderData::GetCharacterAnimationClips(int charactersCount, CharacterAnimationType type,
                                                              float& duration) const {
  Assert::IsTrue(charactersCount >= 1 && charactersCount <= std::ssize(charactersAnimations_),
                 "The data is missing configuration for Charcter Intro/Outro animations for Characters count={0}",
                 charactersCount);
  // Entries are ordered by number of characters, so two characters use index 1. The returned list
  // belongs to this asset, and the matching duration goes out through the parameter.
  const CharactersAnimationClipsData& data = charactersAnimations_[size_t(charactersCount - 1)];
  const bool intro = type == CharacterAnimationType::Intro;
  duration = intro ? data.IntroAnimationDuration : data.OutroAnimationDuration;
  return intro ? data.IntroAnimationClips : data.OutroAnimationClips;
}

// --- worlds ---

void BuilderData::LoadWorldsAssetsToMemory() {
  // A repeated call keeps the templates already loaded instead of adding them a second time.
  if (!WorldPrefabs.empty()) return;
  for (const std::string& path : WorldPaths)
    WorldPrefabs.push_back(engine::Resources::Load<engine::SceneObject>(path)->Get<WorldController>());
}

void BuilderData::UnloadWorldsAssetsFromMemory() {
  constexpr double kUnusedSeconds = 1;
  // The references are dropped before the unload is requested, since templates still held here
  // would count as used. If nothing was loaded, no unload is requested.
  if (!std::exchange(WorldPrefabs, {}).empty()) engine::Resources::UnloadUnused(kUnusedSeconds);
}

int BuilderData::GetAttractionLevelsCount(int worldIndex, int attractionIndex) const {
  Assert::IsTrue(size_t(worldIndex) < WorldPrefabs.size(), "worldIndex out of bounds: value={0}, worlds count={1}",
                 worldIndex, WorldPrefabs.size());
  const auto& attractions = WorldPrefabs[size_t(worldIndex)]->Attractions;
  Assert::IsTrue(size_t(attractionIndex) < attractions.size(),
                 "attractionIndex out of bounds: value={0}, attractions count={1}", attractionIndex,
                 attractions.size());
  return int(attractions[size_t(attractionIndex)]->Levels.size());
}

// --- materials ---

void BuilderData::SetBuilderPerformanceSettingsAndInitMaterials(const BuilderPerformanceSettings& settings) {
  settings_ = settings;
  // Parts drawn with the earlier copies need new materials after this, for instance through
  // AttractionController::SetLevel.
  for (const auto& material : std::exchange(BuilderMaterials, {})) engine::Destroy(material.Get());
  const bool detailed = settings.FullDetailedBuilderMaterial;
  // Dirty before clean: GetMaterial uses the flag itself as index 0 or 1.
  for (bool finalLevel : {false, true})
    AddMaterial(detailed ? *_DefaultBuilderMaterial : *_DefaultBuilderLOD1Material, finalLevel, detailed);
  // The list then holds the two defaults only, and GetMaterialForNodeName checks the same setting
  // so that it does not index past them.
  if (!settings.EnableSpecificMaterials) return;
  for (bool finalLevel : {false, true}) {
    // Only the clean copies get the curved triplanar keywords here. For a dirty part
    // AttractionController::OnUpgradeStart sets them on its own copy.
    for (const auto& specific : SpecificMaterialDatas) AddMaterial(*specific.Material, finalLevel, finalLevel);
  }
}

// Works on a copy so that the authored material stays unchanged. A dirty copy keeps its authored
// dirt values, which GetDirtValuesFromBuilderMaterial reads from the default one.
void BuilderData::AddMaterial(const Material& original, bool finalLevel, bool curvedTriplanar) {
  Material& copy = original.Copy();
  copy.SetName(original.Name() + (finalLevel ? "_final" : "_nonfinal"));
  if (curvedTriplanar) BuilderHelper::SetBuilderCurvedTriplanarMaterialKeywordsEnabled(copy, true);
  if (finalLevel) BuilderHelper::TrySetDirtValuesToMaterial(copy, DirtAlphaFinal, DirtContrastFinal);
  BuilderMaterials.push_back(copy);
}

Material& BuilderData::GetMaterial(bool finalLevel) const { return *BuilderMaterials.at(finalLevel); }

Material& BuilderData::GetMaterialForNodeName(std::string_view nodeName, bool finalLevel) const {
  constexpr size_t kDefaults = 2;
  const size_t mark = nodeName.rfind('_');
  // A count of 0 skips the search and leads to the default material, both when specific materials
  // are off and when the name has no underscore.
  const size_t count = settings_.EnableSpecificMaterials && mark != nodeName.npos ? SpecificMaterialDatas.size() : 0;
  for (size_t i = 0; i < count; ++i) {
    // Compares everything from the last underscore on, so "wall_big_gold" is looked up as "_gold".
    // An appendix with a second underscore inside it would never match. The first match wins.
    if (SpecificMaterialDatas[i].AppendixString == nodeName.substr(mark))
      return *BuilderMaterials[kDefaults + i + (finalLevel ? count : 0)];
  }
  return GetMaterial(finalLevel);
}

void BuilderData::GetDirtValuesFromBuilderMaterial(engine::Color& dirtColor, float& dirtContrast) const {
  BuilderHelper::GetMaterialDirtValues(DefaultBuilderMaterial(), dirtColor, dirtContrast);
}

}  // namespace game
