/*
 * Hands meshes to the draw queue, with one matrix for a rigid mesh or one for each bone for a
 * skinned one. StartUp settles the bones before Collect multiplies them with the mesh's bind
 * poses.
 */
#include "engine/drawing/mesh_renderer.h"

#include "engine/drawing/material.h"
#include "engine/objects/scene_object.h"
#include "engine/platform/log.h"

namespace engine {

CLASS(MeshFilter);
CLASS(MeshRenderer);
CLASS(SkinnedMeshRenderer);

void MeshFilter::Describe(Fields& f) {
  Component::Describe(f);
  f("Mesh", mesh);
}

Mesh* MeshRenderer::FindMesh() const {
  // Looked for until one is found, then remembered. The mesh is read anew each time, so it can be
  // exchanged.
  if (!filter_) filter_ = Node().Get<MeshFilter>();
  return filter_ ? filter_->mesh.Get() : nullptr;
}

Bounds MeshRenderer::WorldBounds() const {
  Mesh* mesh = FindMesh();
  return TransformBounds(Node().LocalToWorld(), mesh ? mesh->GetBounds() : Bounds{});
}

void MeshRenderer::Collect(DrawQueue& queue, const Camera&, float distance) {
  if (Mesh* mesh = FindMesh()) AddMesh(queue, *mesh, distance, &Node().LocalToWorld());
}

void SkinnedMeshRenderer::Describe(Fields& f) {
  Renderer::Describe(f);
  f("Mesh", mesh)("Bones", bones)("RootBone", rootBone)("Bounds", localBounds);
}

void SkinnedMeshRenderer::StartUp() {
  if (!bones.empty() || !mesh) return;
  for (const MeshBone& bone : mesh->Bones()) {  // parents come before their children
    SceneObject* node = Node().FindBelow(bone.Name);
    if (!node) {
      SceneObject* parent = bone.Parent.empty() ? nullptr : Node().FindBelow(bone.Parent);
      node = &NewObject(bone.Name, parent ? parent : &Node());
      Vec3 from(0);
      for (const MeshBone& other : mesh->Bones())
        if (other.Name == bone.Parent) from = other.At;
      // Bones are given in the mesh's space but placed relative to their parent: a bone at height
      // 1.5 under one at 1 gets 0.5.
      node->SetLocalPosition(bone.At - from);
      node->layer = Node().layer;
    }
    bones.push_back(node);
  }
}

Bounds SkinnedMeshRenderer::WorldBounds() const {
  return TransformBounds((rootBone ? *rootBone : Node()).LocalToWorld(), localBounds);
}

void SkinnedMeshRenderer::Collect(DrawQueue& queue, const Camera&, float distance) {
  if (!mesh) return;
  if (!mesh->Skinned()) return AddMesh(queue, *mesh, distance, &Node().LocalToWorld());
  const std::vector<Mat4>& binds = mesh->bindPoses;
  poses_.resize(binds.size());
  for (size_t i = 0; i < binds.size(); ++i) {
    const SceneObject* bone = i < bones.size() ? bones[i].Get() : nullptr;
    // Reported once for each renderer, not in every frame.
    if (!bone && !std::exchange(toldMissing_, true)) {
      LogError(Node().Path() + " has no bone " + std::to_string(i) + " for the mesh " + mesh->Name() + ".");
    }
    // The bind pose leads from the mesh into the bone's space, the bone from there into the world.
    // A missing bone moves with this object.
    poses_[i] = (bone ? bone->LocalToWorld() : Node().LocalToWorld()) * binds[i];
  }
  // No object matrix, since the poses already lead into the world.
  AddMesh(queue, *mesh, distance, nullptr, poses_);
}

}  // namespace engine
