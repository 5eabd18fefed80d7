#pragma once
#include <string>

#include "engine/drawing/mesh_shapes.h"
#include "engine/objects/scene_object.h"

namespace game {

class SceneObjectUtils {
 public:
  static engine::SceneObject& CreateEmpty(std::string name, engine::SceneObject* parent = nullptr);
  // A white shape, one unit in size, without a material yet.
  static engine::SceneObject& CreatePrimitive(std::string name, engine::SceneObject* parent, engine::ShapeKind type);
  // A copy of the template at that path, which must exist.
  static engine::SceneObject& CreateFromResource(std::string_view resourcePath, std::string name,
                                                 engine::SceneObject* parent = nullptr);
  static engine::SceneObject& Clone(const engine::SceneObject& source, std::string name);
  static engine::SceneObject& Clone(const engine::SceneObject& source, std::string name, engine::Vec3 position,
                                    engine::Quat rotation);
};

}  // namespace game
