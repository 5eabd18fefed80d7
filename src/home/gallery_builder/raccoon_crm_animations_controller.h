#pragma once
#include "data/assets/asset_reference.h"
#include "home/gallery_builder/animations_helper.h"
#include "home/gallery_builder/builder_performance_settings.h"
#include "home/gallery_builder/raccoon_builder_controller.h"

namespace game {

// One thing that a raccoon may do at its place. Type and props count for the one that is drawn first.
struct RaccoonCrmData {
  std::string Name;  // for whoever edits the file
  AssetReferenceT<engine::AnimationClip> AnimationClip;
  float Probability = 1;  // a weight among those of its place
  BuilderRaccoonType RaccoonType = BuilderRaccoonType::Small;
  std::vector<RaccoonPropData> PropsData;
  DESCRIBE(Name, AnimationClip, Probability, RaccoonType, PropsData)
};

// The place of a raccoon at an attraction. It plays one idle clip after another, until the attraction's upgrade clip
// tells it to play its own. Unused in this edition.
class RaccoonCrmAnimationsController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnEnable() override;
  void Init(const std::vector<engine::Ref<RaccoonTypeData>>& raccoonDatas, const BuilderPerformanceSettings& settings);
  void TryPlay();
  void TryStop();
  void OnUpdate();

  bool ShowInIntroOnAllSettings = false;
  engine::Ref<RaccoonBuilderController> RaccoonInstance;

 private:
  const RaccoonCrmData& DrawConfiguration();
  const engine::SceneObject& TemplateFor(BuilderRaccoonType type) const;
  void LoadClipAndPlay(const std::string& clipPath);

  std::vector<RaccoonCrmData> RaccoonCrmConfigurations;
  AssetReferenceT<engine::AnimationClip> UpgradeAnimationClip;
  engine::Ref<engine::SceneObject> AnimClipTransform;

  std::vector<engine::Ref<RaccoonTypeData>> RaccoonDatas;
  BuilderPerformanceSettings PerformanceSettings;
  std::vector<size_t> RandomIndices;  // each configuration once for each percent of its chance
  LoadedClip clip_;
  bool IdleClipsLoopingMode = false;
};

}  // namespace game
