#pragma once
// The library's own random numbers, apart from the game's. A session with a fixed seed repeats them too.
#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

namespace sequencing {

struct StaticRandom {
  static int Next();              // 0 to the largest integer, without that one
  static int Next(int maxValue);  // 0 to below maxValue
  static int Next(int minValue,
                  int maxValue);  // equal bounds give minValue; a maximum below the minimum is an argument error
  // Another value of the range than the last one, whenever there is one.
  static void NextUnique(int& lastValue, int minValue, int maxValue);
  static bool NextBool() { return Next(2) == 0; }
  static void NextBytes(std::span<uint8_t> buffer);
  static float NextFloat() { return float(NextDouble()); }
  static float NextFloat(float maxValue) { return NextFloat() * maxValue; }
  static float NextFloat(float minValue, float maxValue) { return (maxValue - minValue) * NextFloat() + minValue; }
  static double NextDouble();  // 0 to below 1
  static double NextDouble(double maxValue) { return NextDouble() * maxValue; }
  static double NextDouble(double minValue, double maxValue) { return (maxValue - minValue) * NextDouble() + minValue; }
  template <class T>
  static const T& NextElement(const std::vector<T>& list) {
    return list.at(list.empty() ? 0 : size_t(Next(int(list.size()))));
  }
};

}  // namespace sequencing
