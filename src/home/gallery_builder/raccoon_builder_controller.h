#pragma once
#include <string>
#include <vector>

#include "engine/content/resources.h"
#include "runner/track/raccoons/raccoon_prop_controller.h"

namespace engine {
class ClipAnimation;
class SkinnedMeshRenderer;
}  // namespace engine

namespace game {

class BaseAnimationEvents;

// The model of a raccoon that plays at an attraction. Its clips start and stop the effects of its props. Unused in this
// edition.
class RaccoonBuilderController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void SetProps(std::vector<engine::Ref<RaccoonPropController>> props, const BuilderPerformanceSettings& settings);
  engine::SceneObject& JointFor(PropHandleType handle) const;
  void ToggleShadow(bool enable);
  void SetBoundsForIntroAnimation();

  void PlayPropEffect();
  void PlayPropEffectSequence(const std::string& bookmark);
  void StopPropEffect();
  void FreezeRotation();
  void UnFreezeRotation();

  engine::Ref<BaseAnimationEvents> baseAnimationEvents;
  engine::Ref<engine::ClipAnimation> RaccoonAnimation;
  engine::Ref<engine::SceneObject> GeoObject;

 private:
  template <class Call>
  void ForEachEffect(Call call) const;

  engine::Ref<engine::SceneObject> RaccoonShadow;
  std::vector<engine::Ref<engine::SkinnedMeshRenderer>> Renderers;
  engine::Ref<engine::SceneObject> CharacterRootJoint, CharacterAddonJoint;
  std::vector<engine::Ref<RaccoonPropController>> RaccoonProps;
};

ENUM(BuilderRaccoonType, Small, Big)

class RaccoonTypeData : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;
  BuilderRaccoonType Type = BuilderRaccoonType::Small;
  engine::Ref<engine::SceneObject> PrefabLOD0, PrefabLOD1;  // in full and in low detail
};

}  // namespace game
