#pragma once
// Blends from one value to another by a progress t. Values are numbers, vectors and colours.
#include "engine/geometry/math.h"

namespace game {

class Interpolation {
 public:
  template <class T>
  static T Linear(const T& from, const T& to, float t) {
    return Eased(from, to, t, t);
  }
  template <class T>
  static T SmoothStep(const T& from, const T& to, float t) {
    return Eased(from, to, t, t * t * (3 - 2 * t));
  }
  template <class T>
  static T Deceleration(const T& from, const T& to, float t) {
    return Eased(from, to, t, 1 - (1 - t) * (1 - t));
  }
  template <class T>
  static T Acceleration(const T& from, const T& to, float t) {
    return Eased(from, to, t, t * t);
  }

  // Passes through `from` at 0 and `to` at 1.
  template <class T>
  static T CatmullRomSpline(const T& previous, const T& from, const T& to, const T& next, float t) {
    t = engine::Clamp01(t);
    return 0.5f * (2.0f * from + (to - previous) * t + (2.0f * previous - 5.0f * from + 4.0f * to - next) * (t * t) +
                   (3.0f * from - previous - 3.0f * to + next) * (t * t * t));
  }
  template <class T>
  static T BezierQuadraticCurve(const T& p0, const T& p1, const T& p2, float t) {
    t = engine::Clamp01(t);
    const float u = 1 - t;
    return u * u * p0 + 2 * t * u * p1 + t * t * p2;
  }
  template <class T>
  static T BezierCubicCurve(const T& p0, const T& p1, const T& p2, const T& p3, float t) {
    t = engine::Clamp01(t);
    const float u = 1 - t;
    return u * u * u * p0 + 3 * t * u * u * p1 + 3 * t * t * u * p2 + t * t * t * p3;
  }
  // The cubic curve's derivative; t may lie outside of 0 to 1.
  static engine::Vec3 BezierCubicTangent(engine::Vec3 p0, engine::Vec3 p1, engine::Vec3 p2, engine::Vec3 p3, float t) {
    return 3 * t * t * (p3 - 3.0f * p2 + 3.0f * p1 - p0) + 2 * t * (3.0f * p2 - 6.0f * p1 + 3.0f * p0) +
           3.0f * (p1 - p0);
  }

 private:
  template <class T>
  static T Eased(const T& from, const T& to, float t, float eased) {
    return t < 0 ? from : t > 1 ? to : engine::Lerp(from, to, eased);
  }
};

}  // namespace game
