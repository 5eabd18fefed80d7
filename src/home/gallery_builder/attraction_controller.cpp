/*
 * Switches an attraction between its levels by enabling renderers and swapping their materials,
 * and stages the upgrade from one level to the next. Init hands the data down and leaves the parts
 * dirty and hidden until SetLevel shows a level. An upgrade runs through OnUpgradeStart, the dirt
 * and shine setters, OnUpgradeFinish and then SetLevel. UpgradeMaterials ties those steps
 * together: it holds the private copies that the setters change and the finish destroys.
 */
#include "home/gallery_builder/attraction_controller.h"

#include "engine/drawing/material.h"
#include "engine/drawing/mesh_renderer.h"
#include "home/builder/builder_helper.h"
#include "home/gallery_builder/builder_data.h"
#include "home/gallery_builder/builder_effect_hook.h"
#include "home/gallery_builder/raccoon_crm_animations_controller.h"

namespace game {

using engine::Color;

CLASS(AttractionController);

// --- one level ---

void AttractionLevel::Describe(engine::Fields& f) {
  f("Name", Name)("UpgradeAnimationPath", UpgradeAnimationPath)("CharacterUpgradeCrms", CharacterUpgradeCrms);
  f("CharacterUpgradeAnimClips", CharacterUpgradeAnimClips)("MultiplierVfxStartTime", MultiplierVfxStartTime);
  f("UpgradeEffectsCrms", UpgradeEffectsCrms)("RaccoonCrmAnimationControllers", RaccoonCrmAnimationControllers);
  f("Renderers", Renderers)("RenderersMeshes", RenderersMeshes)("UpgradedRenderers", UpgradedRenderers);
}

void AttractionLevel::Init(const BuilderData& data, const BuilderPerformanceSettings& settings) {
  for (const auto& raccoon : RaccoonCrmAnimationControllers) raccoon->Init(data.RaccoonsDatas, settings);
  // Rebuilt from scratch so that index i means the same anchor here and in UpgradeEffectsCrms. An
  // anchor without children gets a null entry; leaving it out would shift all later ones.
  UpgradeEffectsCrmsAnimClips.clear();
  for (const auto& anchor : UpgradeEffectsCrms)
    UpgradeEffectsCrmsAnimClips.push_back(anchor->ChildCount() > 0 ? &anchor->Child(0) : nullptr);
}

void AttractionLevel::OnUpdate() {
  if (!IsVisible) return;
  for (size_t i = 0; i < UpgradeEffectsCrmsAnimClips.size(); ++i) {
    if (const auto& teller = UpgradeEffectsCrmsAnimClips[i])
      UpgradeEffectsCrms[i]->SetActive(AnimationsHelper::GetAnimClipData(teller.Get()).IsVisible);
  }
}

// IsVisible also gates OnUpdate, so the effect anchors of a hidden level keep the state they last
// had.
void AttractionLevel::SetVisible(bool visible) {
  IsVisible = visible;
  for (const auto& part : Renderers) part->SetEnabled(visible);
}

// --- the attraction ---

void AttractionController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Levels", Levels)("EffectHooks", EffectHooks);
}

void AttractionController::Init(BuilderData& data, bool lockedWorld, const BuilderPerformanceSettings& settings) {
  // SetLevel and OnUpgradeStart get their materials through this reference, so Init has to run
  // before them.
  Data = data;
  for (const auto& hook : EffectHooks) hook->Init(lockedWorld, settings);
  for (AttractionLevel& level : Levels) {
    level.Init(data, settings);
    for (const auto& part : level.Renderers) part->SetSharedMaterial(data.GetMaterialForNodeName(part->Name(), false));
  }
  HideAllRenderers();
}

void AttractionController::Deinit() {
  // An upgrade may still be running, and its material copies are owned by this list alone. Without
  // an upgrade the list is empty and the call does nothing.
  OnUpgradeFinish();
  for (const auto& hook : EffectHooks) hook->TryDespawnEffect();
}

void AttractionController::OnUpdate() {
  for (AttractionLevel& level : Levels) {
    level.OnUpdate();
    for (const auto& raccoon : level.RaccoonCrmAnimationControllers) raccoon->OnUpdate();
  }
}

// --- levels ---

void AttractionController::SetLevel(int levelIndex) {
  // Hiding must come first because a part may belong to several levels: hiding another level after
  // showing this one would switch a shared part off again.
  HideAllRenderers();
  ShowRenderers(levelIndex);
  for (const auto& hook : EffectHooks) hook->SpawnEffectForLevel(levelIndex);
  for (const auto& part : Level(levelIndex).Renderers) {
    // A level lists the parts that the upgrade away from it cleans. A part listed at level 1 is
    // therefore still dirty at level 1 and clean from level 2 on. At the last level all parts are
    // clean, listed or not.
    const bool clean = levelIndex == LastLevel() || WasCleanedBefore(part, levelIndex);
    part->SetSharedMaterial(Data->GetMaterialForNodeName(part->Name(), clean));
  }
}

void AttractionController::HideAllRenderers() {
  for (AttractionLevel& level : Levels) level.SetVisible(false);
}

bool AttractionController::WasCleanedBefore(const engine::Ref<engine::MeshRenderer>& part, int levelIndex) const {
  // Looks at levels 0 to levelIndex - 1; for level 0 the range is empty and the answer false. The
  // index is not checked here, but both callers have already passed it through at().
  return std::any_of(Levels.begin(), Levels.begin() + levelIndex, [&](const AttractionLevel& level) {
    return std::ranges::count(level.UpgradedRenderers, part) > 0;
  });
}

// With two levels present, asking for index 3 adds "Level 2" and "Level 3". Growth can move the
// vector's storage, so references to levels obtained earlier must not be used after this call.
AttractionLevel& AttractionController::GetAddedLevel(int levelIndex) {
  while (LastLevel() < levelIndex) {
    Levels.emplace_back();
    Levels.back().Name = engine::Format("Level {0}", LastLevel());
  }
  return Levels[size_t(levelIndex)];
}

AttractionController::Pairs AttractionController::GetMeshFiltersAndRenderersForLevel(int levelIndex) const {
  const AttractionLevel& level = Level(levelIndex);
  Pairs pairs;
  for (size_t i = 0; i < level.Renderers.size(); ++i) {
    const auto& part = level.Renderers[i];
    // A part without a material is left out. RenderersMeshes runs parallel to Renderers, and at()
    // throws if it has no entry for a part that is taken.
    if (part->SharedMaterial()) pairs.push_back({part->Get<engine::MeshFilter>(), part, level.RenderersMeshes.at(i)});
  }
  return pairs;
}

AttractionController::Pairs AttractionController::GetVisibleMeshFiltersAndRenderers() const {
  Pairs visible;
  for (int level = 0; level <= LastLevel(); ++level) {
    for (const MeshFilterRendererPair& pair : GetMeshFiltersAndRenderersForLevel(level)) {
      // A part shared by several levels would otherwise be returned once for each. The first level
      // that lists it wins, and so does the mesh path given there.
      const bool known = std::ranges::count(visible, pair.MeshRenderer, &MeshFilterRendererPair::MeshRenderer) > 0;
      if (pair.MeshRenderer->Enabled() && !known) visible.push_back(pair);
    }
  }
  return visible;
}

// --- upgrades ---

void AttractionController::OnUpgradeStart(int upgradingLevelIndex) {
  for (const auto& part : Level(upgradingLevelIndex).UpgradedRenderers) {
    // Parts cleaned by an earlier upgrade already wear the clean material and must not turn dirty
    // again.
    if (WasCleanedBefore(part, upgradingLevelIndex)) continue;
    // The copy starts with the dirty values, and changing it leaves other parts that share the
    // original untouched.
    engine::Material& own = Data->GetMaterialForNodeName(part->Name(), false).Copy();
    BuilderHelper::SetBuilderCurvedTriplanarMaterialKeywordsEnabled(own, true);
    UpgradeMaterials.push_back(own);
    part->SetSharedMaterial(own);
  }
  for (const auto& hook : EffectHooks) hook->OnUpgradeStart(upgradingLevelIndex);
}

void AttractionController::OnUpgradeFinish() {
  // The list is emptied before the copies are destroyed, so a second call or a late setter finds
  // nothing to work on. The parts get no other material here, which is why SetLevel has to follow.
  for (const auto& material : std::exchange(UpgradeMaterials, {})) engine::Destroy(material.Get());
}

void AttractionController::GetDirtValuesFromBuilderMaterial(Color& dirtColor, float& dirtContrast) const {
  Data->GetDirtValuesFromBuilderMaterial(dirtColor, dirtContrast);
}

void AttractionController::SetDirtParametersToUpgradeMaterials(float dirtAlpha, float dirtContrast) {
  for (const auto& own : UpgradeMaterials) BuilderHelper::TrySetDirtValuesToMaterial(*own, dirtAlpha, dirtContrast);
}

void AttractionController::SetShineParametersToUpgradeMaterials(int, Color color) {
  for (const auto& own : UpgradeMaterials) BuilderHelper::SetShineValuesToMaterial(*own, color);
}

void AttractionController::SetShineParametersToAttractionMaterials(int levelIndex, Color color) {
  for (const auto& part : Level(levelIndex).Renderers)
    BuilderHelper::SetShineValuesToMaterial(Data->GetMaterialForNodeName(part->Name(), false), color);
}

void AttractionController::SetReflectionParametersToAttractionMaterials(int levelIndex, Color color,
                                                                        engine::Vec4 tilingOffset) {
  // Changes whatever material the part wears now, clean ones and upgrade copies included, while
  // the shine setter above looks up the dirty one by name. Each part needs a material here.
  for (const auto& part : Level(levelIndex).Renderers)
    BuilderHelper::SetReflectionValuesToMaterial(*part->SharedMaterial(), color, tilingOffset);
}

// --- raccoons ---

void AttractionController::PlayRaccoonsAnimations(RaccoonMode mode, int levelIndex) {
  for (const auto& raccoon : Level(levelIndex).RaccoonCrmAnimationControllers) {
    // In the intro mode unmarked raccoons are stopped, not just left alone. Despawn fails both
    // tests and so stops them all.
    if (mode == RaccoonMode::Spawn || (mode == RaccoonMode::SpawnForIntroOnLow && raccoon->ShowInIntroOnAllSettings))
      raccoon->TryPlay();
    else
      raccoon->TryStop();
  }
}

void AttractionController::HandleRaccoonsAnimationsOnUpgrade(int levelIndex) {
  // levelIndex is the level being entered; level 0 has none before it, and the lookup below would
  // throw for -1.
  if (levelIndex == 0) return;
  for (const auto& raccoon : Level(levelIndex - 1).RaccoonCrmAnimationControllers) {
    if (std::ranges::count(Level(levelIndex).RaccoonCrmAnimationControllers, raccoon) == 0) raccoon->TryStop();
  }
}

void AttractionController::SetRaccoonsShadowVisible(bool visible, int levelIndex) {
  for (const auto& raccoon : Level(levelIndex).RaccoonCrmAnimationControllers) {
    if (raccoon->RaccoonInstance) raccoon->RaccoonInstance->ToggleShadow(visible);
  }
}

RaccoonBuilderController* AttractionController::GetRaccoon(int levelIndex, int raccoonIndex) const {
  return Level(levelIndex).RaccoonCrmAnimationControllers.at(size_t(raccoonIndex))->RaccoonInstance.Get();
}

}  // namespace game
