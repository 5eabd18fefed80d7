/*
 * Puts a raccoon at its place and keeps it playing idle clips drawn by weight until the upgrade
 * begins. Init must come before TryPlay, which picks the prefab from the data given there, hangs
 * the props on it and starts the first clip. OnUpdate then follows the index and visibility told
 * by AnimClipTransform, and TryStop takes the raccoon away. IdleClipsLoopingMode separates idling
 * from the upgrade clip, which is played once.
 */
#include "home/gallery_builder/raccoon_crm_animations_controller.h"

#include "engine/drawing/material.h"
#include "foundation/logging/assert.h"
#include "foundation/util/static_random.h"
#include "runner/character/base_animation_events.h"
#include "runner/effects/environment_shader_controller.h"
#include "shell/main.h"

namespace game {

CLASS(RaccoonCrmAnimationsController);

void RaccoonCrmAnimationsController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("RaccoonCrmConfigurations", RaccoonCrmConfigurations)("UpgradeAnimationClip", UpgradeAnimationClip);
  f("AnimClipTransform", AnimClipTransform)("ShowInIntroOnAllSettings", ShowInIntroOnAllSettings);
}

void RaccoonCrmAnimationsController::Init(const std::vector<engine::Ref<RaccoonTypeData>>& raccoonDatas,
                                          const BuilderPerformanceSettings& settings) {
  RaccoonDatas = raccoonDatas;
  PerformanceSettings = settings;
}

void RaccoonCrmAnimationsController::OnEnable() {
  if (IdleClipsLoopingMode) clip_.Release();  // the next frame draws another
}

void RaccoonCrmAnimationsController::TryPlay() {
  // A raccoon already in place is kept, so repeated calls do nothing. The second test also keeps
  // DrawConfiguration from drawing out of an empty list.
  if (RaccoonInstance || RaccoonCrmConfigurations.empty()) return;
  const RaccoonCrmData& configuration = DrawConfiguration();
  RaccoonInstance =
      engine::Instantiate(TemplateFor(configuration.RaccoonType), &Node()).Get<RaccoonBuilderController>();
  RaccoonInstance->ToggleShadow(true);

  std::vector<engine::Ref<RaccoonPropController>> props;
  for (const RaccoonPropData& data : configuration.PropsData) {
    // Entries without a prop are skipped, so the list handed to SetProps can be shorter than
    // PropsData.
    if (!data.Prop) continue;
    engine::SceneObject& prop = engine::Instantiate(*data.Prop, &RaccoonInstance->JointFor(data.HandleType));
    props.push_back(prop.Get<RaccoonPropController>());
    props.back()->SetPropMaterial(Main::Instance().environmentShaderController->BuilderRaccoonPropsMaterial.Get());
  }
  // The props are handed over before the clip starts, so that an effect call from the clip already
  // finds them.
  RaccoonInstance->SetProps(std::move(props), PerformanceSettings);
  LoadClipAndPlay(configuration.AnimationClip.PrefabPath);
  IdleClipsLoopingMode = true;
}

void RaccoonCrmAnimationsController::TryStop() {
  clip_.Release();
  IdleClipsLoopingMode = false;
  if (RaccoonInstance) engine::Destroy(&RaccoonInstance->Node());  // with its props
}

void RaccoonCrmAnimationsController::OnUpdate() {
  if (!RaccoonInstance) return;
  RaccoonInstance->baseAnimationEvents->OnUpdate();
  const AnimClipDataObj told = AnimationsHelper::GetAnimClipData(AnimClipTransform.Get());
  // Index 0 leaves the raccoon idling; a higher one starts the upgrade clip. Clearing the flag
  // first makes this happen once: while the index stays at 1, neither branch runs again.
  if (IdleClipsLoopingMode && told.ClipIndex > 0) {
    IdleClipsLoopingMode = false;
    LoadClipAndPlay(UpgradeAnimationClip.PrefabPath);
    RaccoonInstance->StopPropEffect();
    RaccoonInstance->ToggleShadow(false);
  } else if (IdleClipsLoopingMode && !RaccoonInstance->RaccoonAnimation->IsPlaying()) {
    LoadClipAndPlay(DrawConfiguration().AnimationClip.PrefabPath);
  }
  RaccoonInstance->GeoObject->SetActive(told.IsVisible);
}

const RaccoonCrmData& RaccoonCrmAnimationsController::DrawConfiguration() {
  // The table is built on the first draw and then kept, so weights changed later have no effect on
  // it.
  if (RandomIndices.empty()) {
    float sum = 0;
    for (const RaccoonCrmData& data : RaccoonCrmConfigurations) sum += data.Probability;
    for (size_t i = 0; i < RaccoonCrmConfigurations.size(); ++i) {
      // Weights 1 and 3 give shares 25 and 75, so the second index fills three quarters of the
      // table. Rounding drops tiny weights: 1 beside 999 gives 0 and is never drawn. If the sum is
      // 0, each configuration gets one entry. A negative share is raised to 0, as the cast to
      // size_t would make it huge.
      const int share = sum == 0 ? 1 : engine::RoundToInt(RaccoonCrmConfigurations[i].Probability / sum * 100);
      RandomIndices.insert(RandomIndices.end(), size_t(std::max(share, 0)), i);
    }
  }
  return RaccoonCrmConfigurations[StaticRandom::NextElement(RandomIndices)];
}

const engine::SceneObject& RaccoonCrmAnimationsController::TemplateFor(BuilderRaccoonType type) const {
  // The search runs from the back, so of several entries with the same type the last one wins.
  const auto found =
      std::find_if(RaccoonDatas.rbegin(), RaccoonDatas.rend(), [type](const auto& data) { return data->Type == type; });
  Assert::IsTrue(found != RaccoonDatas.rend(), "Data does not contain any Raccoon of type {0}", engine::NameOf(type));
  return PerformanceSettings.FullDetailedRaccoons ? *(*found)->PrefabLOD0 : *(*found)->PrefabLOD1;
}

void RaccoonCrmAnimationsController::LoadClipAndPlay(const std::string& clipPath) {
  // The old clip goes even when the new path starts with "Characters" and nothing is played in its
  // place.
  clip_.Release();
  if (!clipPath.starts_with("Characters")) clip_.Play(*RaccoonInstance->RaccoonAnimation, clipPath);
}

}  // namespace game
