#include "runner/track/raccoons/raccoon_prop_controller.h"

#include "engine/drawing/material.h"
#include "engine/drawing/particle_system.h"
#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"
#include "home/gallery_builder/builder_performance_settings.h"
#include "home/gallery_builder/drawing/renderer_utils.h"
#include "sequencing/plover_sequence.h"

namespace game {

using engine::SceneObject;

CLASS(BuilderPropEffectController);
CLASS(BuilderStreamPropEffectController);
CLASS(RaccoonPropController);

namespace {

const engine::ShaderName kLight = "_Light";
const engine::ShaderName kWrap = "_Wrap";
engine::PerRoot<engine::ValueBlock> colorPropertyBlock;

}  // namespace

// --- particles ---

void BuilderPropEffectController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("PropEffectParticleSystemPrefab", PropEffectParticleSystemPrefab)("PropEffectRoot", PropEffectRoot);
  f("Reparent", Reparent);
}

void BuilderPropEffectController::OnSpawn(SceneObject& parent, bool propEffectEnabled) {
  if (!PropEffectParticleSystemPrefab || !propEffectEnabled) return;
  PropEffectParticleSystem = engine::Instantiate(*PropEffectParticleSystemPrefab).Get<engine::ParticleSystem>();
  SceneObject& particles = PropEffectParticleSystem->Node();
  particles.SetParent(Reparent ? &parent : PropEffectRoot.Get(), Reparent);
  if (Reparent) particles.SetLocalScale(engine::Vec3(1));
}

void BuilderPropEffectController::OnDespawn() {
  if (PropEffectParticleSystem) engine::Destroy(&PropEffectParticleSystem->Node());
}

void BuilderPropEffectController::PlayPropEffect() {
  if (!PropEffectParticleSystem) return;
  if (Reparent) {
    PropEffectParticleSystem->Node().SetPosition(PropEffectRoot->Position());
    PropEffectParticleSystem->Node().SetRotation(PropEffectRoot->Rotation());
  }
  PropEffectParticleSystem->Play();
}

void BuilderPropEffectController::StopPropEffect() {
  if (PropEffectParticleSystem) PropEffectParticleSystem->Stop();
}

// --- streams ---

void BuilderStreamPropEffectController::Describe(engine::Fields& f) {
  BuilderPropEffectController::Describe(f);
  f("StreamMesh", StreamMesh)("PropEffectSequence", PropEffectSequence);
}

void BuilderStreamPropEffectController::OnSpawn(SceneObject& parent, bool propEffectEnabled) {
  BuilderPropEffectController::OnSpawn(parent, propEffectEnabled);
  InitialLocalRotation = PropEffectRoot->LocalRotation();
  InitialLocalPosition = PropEffectRoot->LocalPosition();
  StreamMesh->SetActive(propEffectEnabled);
}

void BuilderStreamPropEffectController::StopPropEffect() {
  BuilderPropEffectController::StopPropEffect();
  StreamMesh->SetActive(false);
}

void BuilderStreamPropEffectController::PlayPropEffectSequence(const std::string& bookmark) {
  if (PropEffectSequence) PropEffectSequence->Play(bookmark, false);
}

void BuilderStreamPropEffectController::FreezeRotation() {
  InitialRotation = PropEffectRoot->Rotation();
  RotationFrozen = true;
}

void BuilderStreamPropEffectController::UnFreezeRotation() {
  PropEffectRoot->SetLocalRotation(InitialLocalRotation);
  PropEffectRoot->SetLocalPosition(InitialLocalPosition);
  RotationFrozen = false;
}

void BuilderStreamPropEffectController::LateTick() {
  if (RotationFrozen) PropEffectRoot->SetRotation(InitialRotation);
}

// --- the prop ---

void RaccoonPropController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("MeshRenderer", MeshRenderer)("PropEffect", PropEffect);
}

void RaccoonPropController::InitPropEffect(SceneObject& parent, const BuilderPerformanceSettings& settings) {
  if (!PropEffect) return;
  PropEffectEnabled = settings.ShowIdleEffects;
  PropEffect->OnSpawn(parent, PropEffectEnabled);
}

void RaccoonPropController::SetPropMaterial(engine::Material* material) { MeshRenderer->SetSharedMaterial(material); }

void RaccoonPropController::SetColorValues(engine::Color light, engine::Color wrap) {
  RendererUtils::SetMaterialValueBlock(*colorPropertyBlock, *MeshRenderer, kLight, light);
  RendererUtils::SetMaterialValueBlock(*colorPropertyBlock, *MeshRenderer, kWrap, wrap);
}

}  // namespace game
