#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/content/describe.h"

namespace engine {
class Renderer;
class SceneObject;
class SkinnedMeshRenderer;
}  // namespace engine

namespace game {

// The joints of a model's skeleton by their names, so that an add-on's meshes can be bound to them. A name that the
// skeleton lacks raises an error.
struct JointsController {
  void Describe(engine::Fields&);
  void Init();                                                        // of two joints of one name the later counts
  void AttachSkinnedMeshToJoints(engine::SkinnedMeshRenderer& mesh);  // in place of its bones of the same names
  void AttachRegularMeshToJoint(engine::Renderer& mesh);              // under the joint that is named like its parent

  std::vector<engine::Ref<engine::SceneObject>> Joints;

 private:
  engine::SceneObject& Joint(const std::string& name, std::string_view whenMissing);
  std::map<std::string, engine::Ref<engine::SceneObject>> JointDictionary;
};

}  // namespace game
