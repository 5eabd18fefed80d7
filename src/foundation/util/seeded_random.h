#pragma once
// Knuth's subtractive generator: a seed gives the same numbers on every machine, for ever.
#include <cstdint>
#include <span>

namespace game {

class SeededRandom {
 public:
  SeededRandom();  // seeded by the clock
  explicit SeededRandom(int seed);
  double Sample();  // below 1
  int Next();
  int Next(int max);
  int Next(int min, int max);
  double NextDouble() { return Sample(); }
  void NextBytes(std::span<uint8_t> buffer);

 private:
  int inext_ = 0, inextp_ = 31;
  int32_t seedArray_[56] = {};  // 1 to 55 are used
};

}  // namespace game
