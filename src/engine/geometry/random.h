#pragma once
// The engine's random numbers: one seeded sequence, so a session with a fixed seed repeats. Main thread only.
// Draw two numbers in two statements, or in braces: compilers differ in the order of a call's arguments.
#include <cstdint>

namespace engine {

class Random {
 public:
  explicit Random(uint64_t seed = 1) { Seed(seed); }
  void Seed(uint64_t seed);
  uint64_t Next();
  int Range(int low, int high);        // high excluded; low when the range is empty
  float Range(float low, float high);  // both included
  float Value() { return Range(0.0f, 1.0f); }

  static Random& Shared();  // seeded by the host at the start

 private:
  uint64_t state_[2];
};

}  // namespace engine
