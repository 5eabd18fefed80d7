/*
 * Handles the parts of the jetbike that move or glow: propellers, trail, road slide effect and
 * shadow. OnAwake must run first, as it creates the slide effect and, on devices of sufficient
 * quality, this bike's own shadow material. IsShadowEnabled remembers that choice and decides both
 * whether shadow values are written and whether the material is destroyed at the end.
 */
#include "runner/powers/jet_bike_controller.h"

#include "engine/clips/clip_animation.h"
#include "engine/drawing/material.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/drawing/particle_system.h"
#include "engine/objects/scene_object.h"
#include "runner/effects/performance_manager.h"
#include "shell/main.h"

namespace game {

CLASS(JetBikeController);

namespace {
constexpr int kOverTunnelQueue = 3008, kOpaqueQueue = 2000;
}  // namespace

void JetBikeController::Describe(engine::Fields& f) {
  SkinnedAddOnController::Describe(f);
  f("Animation", Animation)("LeftPropellerJoint", LeftPropellerJoint)("RightPropellerJoint", RightPropellerJoint);
  f("RoadSlidePrefab", RoadSlidePrefab)("ShadowMaterial", ShadowMaterial).Optional("trailEffect", trailEffect);
}

void JetBikeController::OnAwake() {
  SkinnedAddOnController::OnAwake();
  TrySetAndEnableShadow();
  RoadSlide = engine::Instantiate(*RoadSlidePrefab, &Node());
  // The effect was just created for later use, so it is hidden until SlideStart.
  SlideEnd();
  PropellerSpeed = PropellerSpeedNormal;
}

void JetBikeController::OnEnable() {
  if (trailEffect) trailEffect->Play();
}

void JetBikeController::OnDestroy() {
  // Only the copy made for this bike may be destroyed. Without a shadow the reference still points
  // to the shared asset.
  if (IsShadowEnabled) engine::Destroy(ShadowMaterial.Get());
}

void JetBikeController::TrySetAndEnableShadow() {
  // Below medium quality the shadow is left out and SetShadowValues does nothing.
  if (Main::Instance().performanceManager->DeviceQuality < Quality::Mid) return;
  IsShadowEnabled = true;
  // The offset and fade change during play, so they are written to a copy and not to the asset.
  ShadowMaterial = ShadowMaterial->Copy();
  // The body's material stays first in the list and the shadow is added as a second one.
  for (auto& renderer : MeshRenderers) renderer->SetSharedMaterials({renderer->SharedMaterial(), ShadowMaterial});
}

void JetBikeController::SetShadowValues(float yOffset, float fade) {
  static const engine::ShaderName offset("_ShadowOffset"), strength("_Fade");
  if (!IsShadowEnabled) return;
  ShadowMaterial->SetFloat(offset, yOffset);
  // Fade runs opposite to strength: a fade of 0.25 gives 0.75, and a fade of 1 makes the shadow
  // vanish.
  ShadowMaterial->SetFloat(strength, 1 - fade);
}

void JetBikeController::ChangeRenderQueue(bool overTunnel) {
  for (auto& renderer : MeshRenderers)
    renderer->SharedMaterial()->SetRenderQueue(overTunnel ? kOverTunnelQueue : kOpaqueQueue);  // its own since OnAwake
}

void JetBikeController::RotatePropellers(float deltaTime) {
  // Scaling by the time step keeps the turning speed the same at different frame rates.
  LeftPropellerJoint->Turn(engine::kUp, PropellerSpeed * deltaTime);
  RightPropellerJoint->Turn(engine::kUp, PropellerSpeed * deltaTime);
}

void JetBikeController::EnableJetbikeIdleEffects(bool on) {
  // Set before the test for the trail, so the propellers also stop on a bike that has none.
  PropellerSpeed = on ? PropellerSpeedNormal : 0;
  if (!trailEffect) return;
  if (on) return trailEffect->Play();
  trailEffect->Stop();
  trailEffect->Clear();  // the stitches that are there would turn with the falling bike
}

void JetBikeController::SlideStart() { RoadSlide->SetActive(true); }
void JetBikeController::SlideEnd() { RoadSlide->SetActive(false); }

}  // namespace game
