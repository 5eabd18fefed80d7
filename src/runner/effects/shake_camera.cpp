#include "runner/effects/shake_camera.h"

#include "engine/drawing/camera.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"

namespace game {

CLASS(ShakeCamera);

namespace {
constexpr float kShakeTimes[] = {0.5f, 0.5f, 0.5f, 0.5f, 0.05f, 0.5f};  // seconds, by ShakeType
constexpr float kShakeDelta = 0.005f;                                   // parts of the picture
constexpr float kBetweenJitters = 1 / 60.0f;
}  // namespace

void ShakeCamera::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_Curve", m_Curve);
}

void ShakeCamera::Shake(ShakeType type) { Shake(kShakeTimes[int(type)]); }

void ShakeCamera::Shake(float seconds) {
  shakeTime = seconds;
  frameTime = 0.03f;  // the first frame jitters
  SetResting(false);
}

void ShakeCamera::FrameTick() {
  if (shakeTime <= 0) return End();
  shakeTime -= engine::Time::Delta();
  if (shakeTime <= 0) return End();
  frameTime += engine::Time::Delta();
  if (frameTime <= kBetweenJitters) return;
  frameTime = 0;
  const float way = 10 * m_Curve.Evaluate(float(engine::Time::Seconds()));
  const float x = kShakeDelta * (way * random_.Value() - 1), y = kShakeDelta * (way * random_.Value() - 1);
  // A little larger than the screen, so that no edge of it comes into sight.
  Get<engine::Camera>()->viewport = {x - kShakeDelta, y - kShakeDelta, 1 + 2 * kShakeDelta, 1 + 2 * kShakeDelta};
}

void ShakeCamera::OnDisable() { End(); }

void ShakeCamera::End() {
  shakeTime = 0;
  if (auto* camera = Get<engine::Camera>()) camera->viewport = {0, 0, 1, 1};
  SetResting(true);
}

}  // namespace game
