#pragma once
#include <string>

#include "engine/geometry/math.h"

namespace engine {
class SceneObject;
}

namespace game {

struct Reach {
  engine::Vec2 middle{0};
  std::string refusal;  // why a touch of the middle doesn't reach the node, such as "is disabled"; empty when it does
};
Reach ReachOf(const engine::SceneObject& node);  // one with a UiRect on a canvas, laid out already

}  // namespace game
