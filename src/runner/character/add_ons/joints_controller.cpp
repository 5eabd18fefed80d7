/*
 * Moves an add-on's meshes onto a model's skeleton by swapping their own bones or parent for the
 * joints of the same names. The name table is filled at the first lookup, so a later change of
 * Joints needs another Init.
 */
#include "runner/character/add_ons/joints_controller.h"

#include "engine/drawing/mesh_renderer.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/assert.h"

namespace game {

void JointsController::Describe(engine::Fields& f) { f("Joints", Joints); }

void JointsController::Init() {
  JointDictionary.clear();
  for (auto& joint : Joints) JointDictionary[joint->Name()] = joint;
}

engine::SceneObject& JointsController::Joint(const std::string& name, std::string_view whenMissing) {
  if (JointDictionary.empty()) Init();
  const auto found = JointDictionary.find(name);
  Assert::State(found != JointDictionary.end(), whenMissing, name);
  return *found->second;
}

void JointsController::AttachSkinnedMeshToJoints(engine::SkinnedMeshRenderer& mesh) {
  constexpr std::string_view kNoBone = "Bone {0} not found!";
  std::vector<engine::Ref<engine::SceneObject>> bones;
  // The order of the bones must stay, because skin weights refer to them by index.
  for (auto& bone : mesh.bones) bones.emplace_back(Joint(bone->Name(), kNoBone));
  mesh.bones = std::move(bones);
  if (mesh.rootBone) mesh.rootBone = Joint(mesh.rootBone->Name(), kNoBone);
}

void JointsController::AttachRegularMeshToJoint(engine::Renderer& mesh) {
  // The mesh must already have a parent, whose name picks the joint.
  mesh.Node().SetParent(&Joint(mesh.Node().Parent()->Name(), "Parent joint: {0} not found!"), false);
}

}  // namespace game
