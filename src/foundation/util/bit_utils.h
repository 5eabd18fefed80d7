#pragma once
#include <cstdint>

namespace game {

// Positions count modulo the width of the value.
class BitUtils {
 public:
  static constexpr bool IsBitSet(int value, int pos) { return uint32_t(value) >> (pos & 31) & 1; }
  static constexpr bool IsBitSet(int64_t value, int pos) { return uint64_t(value) >> (pos & 63) & 1; }
  static constexpr bool ContainsBit(int value, int mask) { return (value & mask) != 0; }  // any of the mask's
  static constexpr uint64_t SetBit(uint64_t value, int pos) { return value | uint64_t(1) << (pos & 63); }
  static constexpr int64_t SetBit(int64_t value, int pos) { return int64_t(SetBit(uint64_t(value), pos)); }
  static constexpr uint64_t UnsetBit(uint64_t value, int pos) { return value & ~(uint64_t(1) << (pos & 63)); }
  static constexpr int64_t UnsetBit(int64_t value, int pos) { return int64_t(UnsetBit(uint64_t(value), pos)); }
};

}  // namespace game
