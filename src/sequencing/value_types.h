#pragma once
// What the kinds of values that sequences animate have in common: several of them are nothing but a row of floats.
#include <concepts>
#include <cstddef>

#include "engine/geometry/math.h"

namespace sequencing {

template <class T>
concept FloatTuple = std::same_as<T, engine::Vec2> || std::same_as<T, engine::Vec3> || std::same_as<T, engine::Vec4> ||
    std::same_as<T, engine::Color> || std::same_as<T, engine::Quat> || std::same_as<T, engine::Rect>;
template <class T>
concept Number = std::same_as<T, int> || std::same_as<T, float> || std::same_as<T, double>;

static_assert(offsetof(engine::Quat, x) == 0 && offsetof(engine::Quat, w) == 3 * sizeof(float));

// x, y, z, w · r, g, b, a · x, y, width, height
template <FloatTuple T>
float* Components(T& value) {
  return reinterpret_cast<float*>(&value);
}
template <FloatTuple T>
const float* Components(const T& value) {
  return reinterpret_cast<const float*>(&value);
}

template <class T>
inline constexpr int c_ValueCount = 1;
template <FloatTuple T>
inline constexpr int c_ValueCount<T> = int(sizeof(T) / sizeof(float));

// What stands for a value that isn't there; a colour is then clear, a rotation all zeros.
template <class T>
T ZeroValue() {
  T value{};
  if constexpr (FloatTuple<T>) std::fill_n(Components(value), c_ValueCount<T>, 0.0f);
  return value;
}

}  // namespace sequencing
