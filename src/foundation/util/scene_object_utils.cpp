#include "foundation/util/scene_object_utils.h"

#include "engine/content/resources.h"
#include "engine/drawing/mesh.h"
#include "engine/drawing/mesh_renderer.h"
#include "foundation/logging/assert.h"

namespace game {

using namespace engine;

SceneObject& SceneObjectUtils::CreateEmpty(std::string name, SceneObject* parent) {
  return NewObject(std::move(name), parent);
}

SceneObject& SceneObjectUtils::CreatePrimitive(std::string name, SceneObject* parent, ShapeKind type) {
  Mesh& mesh = NewAsset<Mesh>();
  AddShape(mesh, {.Kind = type});
  mesh.Changed();
  SceneObject& made = NewObject(std::move(name), parent);
  made.Add<MeshFilter>().mesh = mesh;
  made.Add<MeshRenderer>();
  return made;
}

SceneObject& SceneObjectUtils::CreateFromResource(std::string_view resourcePath, std::string name,
                                                  SceneObject* parent) {
  const SceneObject* source = Resources::Load<SceneObject>(resourcePath);
  Assert::IsTrue(source != nullptr, "No resource exists at the specified path: {0}", resourcePath);
  SceneObject& made = Instantiate(*source, parent);
  made.SetName(std::move(name));
  return made;
}

SceneObject& SceneObjectUtils::Clone(const SceneObject& source, std::string name) {
  SceneObject& made = Instantiate(source);
  made.SetName(std::move(name));
  return made;
}
SceneObject& SceneObjectUtils::Clone(const SceneObject& source, std::string name, Vec3 position, Quat rotation) {
  SceneObject& made = Instantiate(source, position, rotation);
  made.SetName(std::move(name));
  return made;
}

}  // namespace game
