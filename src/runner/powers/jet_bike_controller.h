#pragma once
#include "runner/character/add_ons/add_on_controller.h"

namespace engine {
class ClipAnimation;
class Material;
class ParticleSystem;
}  // namespace engine

namespace game {

// The flying bike. It waits hidden below the gadget controller, and hangs on the hero while he rides it.
class JetBikeController : public SkinnedAddOnController {
 public:
  static constexpr float PropellerSpeedNormal = 1200, PropellerSpeedFast = 2000;  // degrees a second

  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnEnable() override;
  void OnDestroy() override;

  void SetShadowValues(float yOffset, float fade);
  void ChangeRenderQueue(bool overTunnel);
  void RotatePropellers(float deltaTime);
  void SetPropellerSpeed(float speed) { PropellerSpeed = speed; }
  void EnableJetbikeIdleEffects(bool on);
  void Speedup(bool on) { PropellerSpeed = on ? PropellerSpeedFast : PropellerSpeedNormal; }
  void SlideStart();  // sparks from the road
  void SlideEnd();

  engine::Ref<engine::ClipAnimation> Animation;
  float PropellerSpeed = 0;

 private:
  void TrySetAndEnableShadow();

  engine::Ref<engine::SceneObject> LeftPropellerJoint, RightPropellerJoint;
  engine::Ref<engine::SceneObject> RoadSlidePrefab, RoadSlide;
  engine::Ref<engine::ParticleSystem> trailEffect;  // optional
  engine::Ref<engine::Material> ShadowMaterial;     // its own copy while the shadow is on
  bool IsShadowEnabled = false;
};

}  // namespace game
