#pragma once
#include "engine/geometry/curve.h"
#include "engine/objects/component.h"

namespace game {

// Shakes the run camera along authored curves. It goes with the run's clock.
class CameraShakeController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Shake(float intensity, float duration, float delay = 0, engine::Vec3 directions = engine::Vec3(1));  // seconds
  void SetShakeDir(engine::Vec3 directions) { directions_ = directions; }
  engine::Vec3 UpdateShakeController();  // what the camera is off its place in this frame

 private:
  engine::Curve ShakeX_AC, ShakeY_AC, ShakeZ_AC;  // over 0 to 1
  float ShakeDuration = 0.5f, ShakeIntensity = 0.25f, ShakeDelay = 0;
  float AnimationTime = 1;  // 1: none
  engine::Vec3 directions_{1};
};

}  // namespace game
