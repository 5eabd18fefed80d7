#pragma once
#include "engine/world.h"

namespace game {

// Shakes the run camera.
class CameraShakeController : public engine::Component {
 public:
  void Shake(float /*intensity*/, float /*duration*/, float /*delay*/, bool /*x*/, bool /*y*/, bool /*z*/) {
    engine::Unbuilt("shakes of the camera");
  }
};

}  // namespace game
