#pragma once
// Draw a mesh: MeshRenderer the one of the MeshFilter beside it, SkinnedMeshRenderer its own, moved by bones.
#include "engine/drawing/mesh.h"
#include "engine/drawing/renderer.h"

namespace engine {

class MeshFilter : public Component {
 public:
  void Describe(Fields&) override;
  Ref<Mesh> mesh;
};

class MeshRenderer : public Renderer {
 public:
  Bounds WorldBounds() const override;

 private:
  void Collect(DrawQueue& queue, const Camera& camera, float distance) override;
  Mesh* FindMesh() const;
  mutable Ref<MeshFilter> filter_;
};

class SkinnedMeshRenderer : public Renderer {
 public:
  void Describe(Fields&) override;
  void StartUp() override;

  Ref<Mesh> mesh;
  // In the order of the mesh's bind poses. When content gives none, they are the objects below that have the bones'
  // names; what is missing of them is made, at rest.
  std::vector<Ref<SceneObject>> bones;
  Ref<SceneObject> rootBone;  // the bounds move with it; this object without one
  Bounds localBounds{{0, 0.5f, 0}, {1, 1, 1}};
  Bounds WorldBounds() const override;

 private:
  void Collect(DrawQueue& queue, const Camera& camera, float distance) override;
  std::vector<Mat4> poses_;
  bool toldMissing_ = false;
};

}  // namespace engine
