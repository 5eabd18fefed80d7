#pragma once
#include "engine/objects/component.h"
#include "runner/character/add_ons/material_values.h"

namespace engine {
class MeshRenderer;
class SkinnedMeshRenderer;
}  // namespace engine

namespace game {

struct JointsController;

// A prop on a model: a hat, a kite, a jetbike. Whoever makes one from its template calls OnAwake, Init and
// EnableAddOns, in this order.
class AddOnController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  virtual void OnAwake();
  virtual void Init(JointsController& joints);
  virtual void EnableAddOns(bool on);
  void AttachRegularProps(JointsController& joints);
  void SetColorValues(engine::Color light, engine::Color wrap);
  void ResetColorValues() { RendererMaterialPairs.ResetColorValues(); }

  bool ShouldAttach = false;        // its meshes move to the model's joints
  bool ShouldChangeColors = false;  // with the model, in a gadget's stage
  std::vector<engine::Ref<engine::MeshRenderer>> MeshRenderers;
  RendererMaterialTable RendererMaterialPairs;
};

// An add-on with meshes that bend with the model: their bones have the names of its joints.
class SkinnedAddOnController : public AddOnController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void Init(JointsController& joints) override;
  void EnableAddOns(bool on) override;
  void AttachSkinnedProps(JointsController& joints);

  std::vector<engine::Ref<engine::SkinnedMeshRenderer>> SkinnedRenderers;
};

}  // namespace game
