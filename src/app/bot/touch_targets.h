#pragma once
// What a finger can reach on the present screen. Bots choose from the list; scripts ask for one node.
#include <string>
#include <vector>

#include "engine/geometry/math.h"
#include "engine/objects/object.h"
#include "shell/touch/reach.h"

namespace engine {
class SceneObject;
}

namespace game {

struct TouchTarget {
  std::string path;        // as Player::Tap takes it: "Shop/BuyButton[3]"
  engine::Vec2 middle{0};  // pixels of the picture
  engine::Ref<engine::SceneObject> node;
};

// Everything that answers to a tap on its middle, in the order of the scene: visible, not covered and not switched off.
std::vector<TouchTarget> TouchTargets();

// Neither clear nor turned edge-on, as far as that is up to the node itself.
bool Shows(const engine::SceneObject& node);

}  // namespace game
