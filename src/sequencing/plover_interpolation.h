#pragma once
// Blends and curves between points, in single precision, for floats, vectors and colours.
#include "sequencing/value_types.h"

namespace sequencing {

struct PloverInterpolation {
  // These stay between their ends.
  template <class T>
  static T Linear(T from, T to, float t) {
    return Blend(from, to, t, [](float x) { return x; });
  }
  template <class T>
  static T SmoothStep(T from, T to, float t) {
    return Blend(from, to, t, [](float x) { return x * x * (3 - 2 * x); });
  }
  template <class T>
  static T Acceleration(T from, T to, float t) {
    return Blend(from, to, t, [](float x) { return x * x; });
  }
  template <class T>
  static T Deceleration(T from, T to, float t) {
    return Blend(from, to, t, [](float x) { return 1 - (1 - x) * (1 - x); });
  }

  template <class T>
  static T BezierQuadraticCurve(T p0, T p1, T p2, float t) {
    t = engine::Clamp01(t);
    const float u = 1 - t;
    return u * u * p0 + 2 * t * u * p1 + t * t * p2;
  }
  template <class T>
  static T BezierCubicCurve(T p0, T p1, T p2, T p3, float t) {
    t = engine::Clamp01(t);
    const float u = 1 - t;
    return u * u * u * p0 + 3 * t * u * u * p1 + 3 * t * t * u * p2 + t * t * t * p3;
  }
  // Where the cubic curve heads; it isn't held at the ends.
  template <class T>
  static T BezierCubicTangent(T p0, T p1, T p2, T p3, float t) {
    return 3 * t * t * (p3 - 3.0f * p2 + 3.0f * p1 - p0) + 2 * t * (3.0f * p2 - 6.0f * p1 + 3.0f * p0) +
           (3.0f * p1 - 3.0f * p0);
  }
  // Passes through `from` and `to`; the outer points bend it.
  template <class T>
  static T CatmullRomSpline(T previous, T from, T to, T next, float t) {
    t = engine::Clamp01(t);
    return 0.5f * (2.0f * from + (to - previous) * t + (2.0f * previous - 5.0f * from + 4.0f * to - next) * (t * t) +
                   (3.0f * from - previous - 3.0f * to + next) * (t * t * t));
  }

 private:
  template <class T, class Shape>
  static T Blend(T from, T to, float t, Shape shape) {
    if (t < 0) return from;
    if (t > 1) return to;
    if constexpr (FloatTuple<T>) {
      for (int i = 0; i < c_ValueCount<T>; ++i) {
        Components(from)[i] += (Components(to)[i] - Components(from)[i]) * shape(t);
      }
      return from;
    } else {
      return from + (to - from) * shape(t);
    }
  }
};

}  // namespace sequencing
