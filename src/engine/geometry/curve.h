#pragma once
// Authored curves over time and colour gradients.
#include <string>
#include <vector>

#include "engine/content/enum_names.h"
#include "engine/geometry/math.h"

namespace engine {

class Fields;

struct CurveKey {
  float time = 0, value = 0;
  float inTangent = 0, outTangent = 0;  // an infinite one holds the value until the next key
  float inWeight = 1 / 3.0f, outWeight = 1 / 3.0f;
  int weightedMode = 0;  // bit 1: the in weight counts, bit 2: the out weight
  void Describe(Fields&);
  friend bool operator==(const CurveKey&, const CurveKey&) = default;
};

ENUM(WrapMode, Default = 0, Once = 1, Loop = 2, PingPong = 4, ClampForever = 8)

class Curve {
 public:
  std::vector<CurveKey> keys;  // by time
  WrapMode before = WrapMode::ClampForever, after = WrapMode::ClampForever;

  float Evaluate(float time) const;  // 0 without keys
  float Duration() const { return keys.empty() ? 0 : keys.back().time; }
  static Curve Linear(float fromTime, float fromValue, float toTime, float toValue);
  static Curve EaseInOut(float fromTime, float fromValue, float toTime, float toValue);
  static Curve Constant(float value);
  void Describe(Fields&);
  friend bool operator==(const Curve&, const Curve&) = default;
};

struct ColorKey {
  Color color;
  float time = 0;
  void Describe(Fields&);
  friend bool operator==(const ColorKey&, const ColorKey&) = default;
};
struct AlphaKey {
  float alpha = 1, time = 0;
  void Describe(Fields&);
  friend bool operator==(const AlphaKey&, const AlphaKey&) = default;
};

class Gradient {
 public:
  std::vector<ColorKey> colors;  // by time in 0..1
  std::vector<AlphaKey> alphas;
  bool fixed = false;                // steps from key to key in place of blending
  Color Evaluate(float time) const;  // white without keys
  void Describe(Fields&);
  friend bool operator==(const Gradient&, const Gradient&) = default;
};

}  // namespace engine
