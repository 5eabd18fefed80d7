#include "runner/character/add_ons/add_on_controller.h"

#include "engine/drawing/mesh_renderer.h"
#include "runner/character/add_ons/joints_controller.h"

namespace game {

CLASS(AddOnController);
CLASS(SkinnedAddOnController);

void AddOnController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("ShouldAttach", ShouldAttach)("ShouldChangeColors", ShouldChangeColors).Optional("MeshRenderers", MeshRenderers);
}

void AddOnController::OnAwake() {
  for (auto& mesh : MeshRenderers) RendererMaterialPairs.Add(mesh.Get());
}

void AddOnController::Init(JointsController& joints) {
  if (ShouldAttach) AttachRegularProps(joints);
}

void AddOnController::AttachRegularProps(JointsController& joints) {
  for (auto& mesh : MeshRenderers) joints.AttachRegularMeshToJoint(*mesh);
}

void AddOnController::EnableAddOns(bool on) {
  for (auto& mesh : MeshRenderers) mesh->SetEnabled(on);
}

void AddOnController::SetColorValues(engine::Color light, engine::Color wrap) {
  if (ShouldChangeColors) RendererMaterialPairs.SetColorValues(light, wrap);
}

// --- with skinned meshes ---

void SkinnedAddOnController::Describe(engine::Fields& f) {
  AddOnController::Describe(f);
  f.Optional("SkinnedRenderers", SkinnedRenderers);
}

void SkinnedAddOnController::OnAwake() {
  AddOnController::OnAwake();
  for (auto& mesh : SkinnedRenderers) RendererMaterialPairs.Add(mesh.Get());
}

void SkinnedAddOnController::Init(JointsController& joints) {
  AddOnController::Init(joints);
  if (ShouldAttach) AttachSkinnedProps(joints);
}

void SkinnedAddOnController::AttachSkinnedProps(JointsController& joints) {
  for (auto& mesh : SkinnedRenderers) joints.AttachSkinnedMeshToJoints(*mesh);
}

void SkinnedAddOnController::EnableAddOns(bool on) {
  AddOnController::EnableAddOns(on);
  for (auto& mesh : SkinnedRenderers) mesh->SetEnabled(on);
}

}  // namespace game
