#include "runner/effects/camera_shake_controller.h"

#include "runner/core/game_time.h"

namespace game {

using engine::Vec3;

CLASS(CameraShakeController);

void CameraShakeController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("ShakeX_AC", ShakeX_AC)("ShakeY_AC", ShakeY_AC)("ShakeZ_AC", ShakeZ_AC);
}

void CameraShakeController::Shake(float intensity, float duration, float delay, Vec3 directions) {
  ShakeIntensity = intensity;
  ShakeDuration = duration;
  ShakeDelay = delay;
  AnimationTime = 0;
  SetShakeDir(directions);
}

Vec3 CameraShakeController::UpdateShakeController() {
  if (AnimationTime >= 1) return Vec3(0);
  if (ShakeDelay > 0) {
    ShakeDelay -= GameTime::DeltaTime();
    return Vec3(0);
  }
  const float time = AnimationTime;
  AnimationTime = ShakeDuration > 0 ? std::min(time + GameTime::DeltaTime() / ShakeDuration, 1.0f) : 1;
  return directions_ * ShakeIntensity *
         Vec3(ShakeX_AC.Evaluate(time), ShakeY_AC.Evaluate(time), ShakeZ_AC.Evaluate(time));
}

}  // namespace game
