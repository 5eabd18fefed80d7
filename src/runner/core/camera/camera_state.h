#pragma once
#include "engine/geometry/math.h"

namespace engine {
class Camera;
}

namespace game {

// Where a camera is, and how much it takes in.
struct CameraState {
  engine::Vec3 Position{0};
  engine::Quat Rotation = engine::kNoRotation;
  float FieldOfView = 45;  // degrees

  static CameraState Lerp(const CameraState& from, const CameraState& to, float t);
  // Custom culling draws what a camera behind `lookAt` would see that looks straight down the track, however this one
  // is turned: what it turns to next is there already.
  void ApplyToCamera(engine::Camera& camera, engine::Vec3 lookAt, bool customCulling) const;
};

}  // namespace game
