#pragma once
#include <string>

#include "engine/objects/scene_object.h"

namespace game {

class SceneObjectUtils {
 public:
  static engine::SceneObject& CreateEmpty(std::string name, engine::SceneObject* parent = nullptr);
  // A copy of the template at that path, which must exist.
  static engine::SceneObject& CreateFromResource(std::string_view resourcePath, std::string name,
                                                 engine::SceneObject* parent = nullptr);
  static engine::SceneObject& Clone(const engine::SceneObject& source, std::string name);
  static engine::SceneObject& Clone(const engine::SceneObject& source, std::string name, engine::Vec3 position,
                                    engine::Quat rotation);
};

}  // namespace game
