#pragma once
#include "engine/component.h"

namespace game {

// Draws many equal things at once.
class MeshInstancing : public engine::Component {
 public:
  void OnAwake() {}
  void OnLateUpdate() {}
};

}  // namespace game
