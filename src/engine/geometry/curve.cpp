#include "engine/geometry/curve.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr int kInWeighted = 1, kOutWeighted = 2;
constexpr float kPlainWeight = 1 / 3.0f;

// A cubic Bezier that starts from 0, so that equal values along a curve stay equal to the last bit.
template <class Real>
Real Bezier(Real b, Real c, Real d, Real t) {
  const Real u = 1 - t;
  return 3 * u * u * t * b + 3 * u * t * t * c + t * t * t * d;
}

// How far along a weighted segment its time has come to `share`: the time grows all the way, so halving finds it. It
// may nearly stand still in between, hence the doubles.
float BezierPlace(double outWeight, double inWeight, double share) {
  double low = 0, high = 1;
  for (int i = 0; i < 24; ++i) {
    const double middle = (low + high) / 2;
    (Bezier(outWeight, 1 - inWeight, 1.0, middle) < share ? low : high) = middle;
  }
  return float(high);
}

float Between(const CurveKey& a, const CurveKey& b, float time) {
  if (std::isinf(a.outTangent) || std::isinf(b.inTangent)) return a.value;
  const float length = b.time - a.time;
  float place = (time - a.time) / length;
  float outWeight = kPlainWeight, inWeight = kPlainWeight;
  if ((a.weightedMode & kOutWeighted) || (b.weightedMode & kInWeighted)) {
    if (a.weightedMode & kOutWeighted) outWeight = Clamp01(a.outWeight);
    if (b.weightedMode & kInWeighted) inWeight = Clamp01(b.inWeight);
    place = BezierPlace(outWeight, inWeight, place);
  }
  const float rise = b.value - a.value;
  return a.value + Bezier(a.outTangent * outWeight * length, rise - b.inTangent * inWeight * length, rise, place);
}

float Wrapped(WrapMode mode, float time, float first, float length) {
  if (mode == WrapMode::Loop) return first + Repeat(time - first, length);
  if (mode == WrapMode::PingPong) return first + PingPong(time - first, length);
  return time;
}

// The last key at or before the time, and the blend towards the one after it.
template <class Key, class Blend>
auto AtTime(const std::vector<Key>& keys, float time, Blend blend) {
  const auto after = std::find_if(keys.begin(), keys.end(), [time](const Key& key) { return key.time > time; });
  if (after == keys.begin()) return blend(*after, *after, 0.0f);
  const Key& before = after[-1];
  if (after == keys.end()) return blend(before, before, 0.0f);
  return blend(before, *after, (time - before.time) / (after->time - before.time));
}

}  // namespace

float Curve::Evaluate(float time) const {
  if (keys.empty()) return 0;
  const CurveKey &first = keys.front(), &last = keys.back();
  if (last.time > first.time && (time < first.time || time > last.time)) {
    time = Wrapped(time < first.time ? before : after, time, first.time, last.time - first.time);
  }
  if (!(time > first.time)) return first.value;
  if (time >= last.time) return last.value;
  const auto next =
      std::upper_bound(keys.begin(), keys.end(), time, [](float t, const CurveKey& k) { return t < k.time; });
  return Between(next[-1], *next, time);
}

Curve Curve::Linear(float fromTime, float fromValue, float toTime, float toValue) {
  const float slope = toTime > fromTime ? (toValue - fromValue) / (toTime - fromTime) : 0;
  Curve curve;
  curve.keys = {{fromTime, fromValue, slope, slope}, {toTime, toValue, slope, slope}};
  return curve;
}
Curve Curve::EaseInOut(float fromTime, float fromValue, float toTime, float toValue) {
  Curve curve;
  curve.keys = {{fromTime, fromValue}, {toTime, toValue}};
  return curve;
}
Curve Curve::Constant(float value) {
  Curve curve;
  curve.keys = {{0, value}};
  return curve;
}

Color Gradient::Evaluate(float time) const {
  Color color = kWhite;
  if (!colors.empty()) {
    color = AtTime(colors, time, [this](const ColorKey& a, const ColorKey& b, float share) {
      return fixed ? a.color : LerpUnclamped(a.color, b.color, share);
    });
    color.a = 1;
  }
  if (!alphas.empty()) {
    color.a = AtTime(alphas, time, [this](const AlphaKey& a, const AlphaKey& b, float share) {
      return fixed ? a.alpha : LerpUnclamped(a.alpha, b.alpha, share);
    });
  }
  return color;
}

}  // namespace engine
