/*
 * Rebinds a skinned mesh to the bones of another skeleton and blends extra bones into its vertex
 * weights. BindTo first matches every bone by name, then changes a copy of the mesh, and only at
 * the end hands bones and copy to the renderer. The component owns that copy and destroys it when
 * it is replaced or goes away itself.
 */
#include "animation/modifiers/bind.h"

#include "engine/drawing/mesh_renderer.h"
#include "engine/objects/scene_object.h"

namespace game {

using engine::Mat4;
using engine::Mesh;
using engine::SceneObject;

CLASS(BindTransform);
CLASS(Bind);

namespace {

constexpr float kLeastWeight = 0.00001f;
constexpr float kFallOff = 3;  // weight ends at a third of the volume's radius

using Hierarchy = std::map<std::string_view, SceneObject*>;

// Of two nodes with one name the first counts, and nothing below the second.
void FillHierarchy(SceneObject& node, Hierarchy& nodes) {
  if (!nodes.emplace(node.Name(), &node).second) return;
  for (SceneObject* child : node.Children()) FillHierarchy(*child, nodes);
}

SceneObject* FindBone(const engine::Ref<SceneObject>& old, const Hierarchy& nodes) {
  // Only the old bone's name loses its prefix: "rig:Hips" looks for a node called "Hips".
  const auto found = old ? nodes.find(Bind::FixBoneName(old->Name())) : nodes.end();
  return found == nodes.end() ? nullptr : found->second;
}

// The heaviest stay first; the lightest of five drops out.
void AddWeight(Mesh::Joints& joints, uint8_t bone, float weight) {
  // Also drops the negative weights that BindVertices passes for vertices beyond the fall-off.
  if (weight <= kLeastWeight) return;
  int place = 0;
  while (place < 4 && joints.weights[place] >= weight) ++place;
  // Each swap carries the displaced weight on to the next place: 0.4 put into 0.5, 0.3, 0.2, 0
  // gives 0.5, 0.4, 0.3, 0.2.
  for (; place < 4; ++place) {
    std::swap(joints.weights[place], weight);
    std::swap(joints.bones[size_t(place)], bone);
  }
}

}  // namespace

void BindTransform::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Scale", Scale);
}

void Bind::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Root", Root)("ParentJoint", ParentJoint)("Strength", Strength);
}

void Bind::OnDestroy() { engine::Destroy(copy_); }

void Bind::BindTo(SceneObject& root) {
  engine::SkinnedMeshRenderer& renderer = *engine::Ref(Get<engine::SkinnedMeshRenderer>());
  Hierarchy nodes;
  FillHierarchy(root, nodes);
  renderer.rootBone = FindBone(renderer.rootBone, nodes);
  std::vector<engine::Ref<SceneObject>> bones;
  for (const auto& old : renderer.bones)
    if (!bones.emplace_back(FindBone(old, nodes))) return;

  Mesh& mesh = renderer.mesh->Copy();
  const size_t firstExtra = mesh.bindPoses.size();
  // Bones and bind poses are paired by index, so both must be equally long before extra ones are
  // appended.
  bones.resize(firstExtra);
  std::vector<Mat4> influences;  // from the mesh into each extra bone's volume
  for (BindTransform* extra : Node().GetAllBelow<BindTransform>()) {
    SceneObject& bone = extra->Node();
    bones.emplace_back(bone);
    mesh.bindPoses.push_back(bone.WorldToLocal() * Node().LocalToWorld());
    // Maps the volume to a unit sphere, so that a length of 1 in BindVertices is its surface.
    influences.push_back(glm::inverse(glm::scale(bone.LocalToWorld(), extra->Scale)) * Node().LocalToWorld());
  }
  BindVertices(mesh, influences, firstExtra);
  mesh.Changed();
  renderer.bones = std::move(bones);
  renderer.mesh = mesh;
  // The former copy goes only after the renderer has been given the new one.
  engine::Destroy(std::exchange(copy_, &mesh));
  // Stops if the joint lies below this object, since a child could otherwise be hung below itself.
  while (ParentJoint && Node().ChildCount() > 0 && !ParentJoint->IsBelow(Node()))
    Node().Child(0).SetParent(ParentJoint.Get());
}

void Bind::BindVertices(Mesh& mesh, std::span<const Mat4> influences, size_t firstBone) const {
  for (size_t vertex = 0; vertex < mesh.joints.size(); ++vertex) {
    Mesh::Joints& joints = mesh.joints[vertex];
    for (size_t i = 0; i < influences.size(); ++i) {
      const float distance = glm::length(engine::TransformPoint(influences[i], mesh.vertices[vertex]));
      // With a Strength of 1, a distance of 0.2 gives 1 - 0.6 = 0.4, and one of 0.5 gives -0.5,
      // which AddWeight ignores.
      if (distance < 1) AddWeight(joints, uint8_t(firstBone + i), 1 - std::pow(kFallOff * distance, Strength));
    }
    // Weights must add up to 1 again after the extra bones; a vertex without any goes wholly to
    // the bone in its first place.
    const float sum = glm::dot(joints.weights, engine::Vec4(1));
    joints.weights = sum > 0 ? joints.weights / sum : engine::Vec4(1, 0, 0, 0);
  }
}

}  // namespace game
