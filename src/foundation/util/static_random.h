#pragma once
// Random numbers for everyone, on any thread. The seeds come from the engine's, so a session with a fixed seed repeats.
#include <cstdint>
#include <span>

namespace game {

enum class RandomSource { Game, Sequences };  // what one draws doesn't change what the other gets

template <RandomSource source>
class RandomNumbers {
 public:
  static int Next();                                    // 0 to 2147483646
  static int Next(int max) { return Next(0, max); }     // below max
  static int Next(int min, int max);                    // from min, below max
  static void NextUnique(int& last, int min, int max);  // another value than the last one, when there is one
  static bool NextBool() { return Next(2) == 0; }
  static void NextBytes(std::span<uint8_t> buffer);
  static double NextDouble();  // below 1
  static double NextDouble(double max) { return NextDouble() * max; }
  static double NextDouble(double min, double max) { return (max - min) * NextDouble() + min; }
  static float NextFloat() { return float(NextDouble()); }
  static float NextFloat(float max) { return NextFloat() * max; }
  static float NextFloat(float min, float max) { return (max - min) * NextFloat() + min; }
  template <class C>
  static auto& NextElement(C& list) {
    return list.at(size_t(Next(int(list.size()))));
  }
};
using StaticRandom = RandomNumbers<RandomSource::Game>;

}  // namespace game
