#pragma once
#include "engine/objects/component.h"

namespace engine {
class Mesh;
}

namespace game {

// An extra bone below a Bind. It takes weight from the vertices within a third of its volume's radius.
class BindTransform : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  engine::Vec3 Scale{1};  // of that volume, along the node's own axes
};

// Moves the skinned mesh of its object onto another skeleton, bone by bone of the same name, and lets the
// BindTransforms below it bend the mesh too. The renderer gets a copy; the shared mesh stays as it is. Unused in this
// edition.
class Bind : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void FirstFrame() override { BindTo(*Root); }
  void OnDestroy() override;

  void BindTo(engine::SceneObject& root);  // when the skeleton lacks a bone, the mesh stays with its old ones
  static std::string_view FixBoneName(std::string_view name) { return name.substr(name.rfind(':') + 1); }

  engine::Ref<engine::SceneObject> Root;
  engine::Ref<engine::SceneObject> ParentJoint;  // when set, it adopts this object's children afterwards
  float Strength = 1;                            // the exponent with which an extra bone's weight falls off

 private:
  void BindVertices(engine::Mesh& mesh, std::span<const engine::Mat4> influences, size_t firstBone) const;
  engine::Ref<engine::Mesh> copy_;
};

}  // namespace game
