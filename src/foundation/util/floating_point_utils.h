#pragma once
// Numbers in fewer bits, and comparing with a tolerance.
#include <cmath>

#include "engine/geometry/math.h"

namespace game {

// Unused in this edition.
class FloatingPointUtils {
 public:
  static int FloatToHalf(float value);  // 16 bits; what doesn't fit is cut off, not rounded
  static float HalfToFloat(int half);
  // Components from -1 to 1 in 11, 11 and 10 bits.
  static int Vector3ToCMP(engine::Vec3 vector);
  static engine::Vec3 CMPToFVector3(int packed);
  static bool AreAlmostEqual(double a, double b, double epsilon = 0.0001) { return std::abs(a - b) < epsilon; }
};

}  // namespace game
