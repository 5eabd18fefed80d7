#include "foundation/util/floating_point_utils.h"

#include <bit>

namespace game {

int FloatingPointUtils::FloatToHalf(float value) {
  const uint32_t bits = std::bit_cast<uint32_t>(value);
  const uint32_t sign = bits >> 16 & 0x8000, exponent = bits >> 23 & 0xFF, mantissa = bits & 0x7FFFFF;
  if (exponent == 255) return int(sign | 0x7C00 | mantissa >> 13 | (mantissa != 0 && mantissa >> 13 == 0));
  if (exponent >= 143) return int(sign | 0x7C00);
  if (exponent > 112) return int(sign | (exponent - 112) << 10 | mantissa >> 13);
  if (exponent < 102) return 0;
  return int(sign | (mantissa | 0x800000) >> (113 - exponent) >> 13);
}

float FloatingPointUtils::HalfToFloat(int half) {
  const uint32_t sign = uint32_t(half & 0x8000) << 16;
  uint32_t exponent = uint32_t(half) >> 10 & 31, mantissa = uint32_t(half) & 0x3FF;
  if (exponent == 31) return std::bit_cast<float>(sign | 0x7F800000 | mantissa << 13);
  if (exponent != 0) return std::bit_cast<float>(sign | (exponent + 112) << 23 | mantissa << 13);
  if (mantissa == 0) return std::bit_cast<float>(sign);
  for (exponent = 113; !(mantissa & 0x400); --exponent) mantissa <<= 1;
  return std::bit_cast<float>(sign | exponent << 23 | (mantissa & 0x3FF) << 13);
}

int FloatingPointUtils::Vector3ToCMP(engine::Vec3 v) {
  return int((uint32_t(int(v.x * 1023)) & 0x7FF) | (uint32_t(int(v.y * 1023)) & 0x7FF) << 11 |
             (uint32_t(int(v.z * 511)) & 0x3FF) << 22);
}

engine::Vec3 FloatingPointUtils::CMPToFVector3(int packed) {
  const uint32_t bits = uint32_t(packed);
  return {float(int32_t(bits << 21) >> 21) / 1023, float(int32_t(bits << 10) >> 21) / 1023, float(packed >> 22) / 511};
}

}  // namespace game
