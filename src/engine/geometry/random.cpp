#include "engine/geometry/random.h"

#include <algorithm>

#include "engine/objects/per_root.h"

namespace engine {

namespace {

PerRoot<Random> shared;

uint64_t RotateLeft(uint64_t v, int bits) { return v << bits | v >> (64 - bits); }

}  // namespace

// splitmix64 spreads the seed: neighbouring seeds give unrelated sequences, and the state is never all zero.
void Random::Seed(uint64_t seed) {
  for (uint64_t& part : state_) {
    seed += 0x9E3779B97F4A7C15;
    uint64_t mixed = (seed ^ seed >> 30) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
    part = mixed ^ mixed >> 31;
  }
}

// xoroshiro128+
uint64_t Random::Next() {
  const uint64_t a = state_[0], b = state_[1] ^ a;
  const uint64_t result = a + state_[1];
  state_[0] = RotateLeft(a, 24) ^ b ^ b << 16;
  state_[1] = RotateLeft(b, 37);
  return result;
}

int Random::Range(int low, int high) {
  if (high <= low) return low;
  const uint64_t size = uint64_t(int64_t(high) - low);
  return int(low + int64_t((Next() >> 32) * size >> 32));
}

float Random::Range(float low, float high) {
  constexpr uint64_t most = (1 << 24) - 1;  // as many steps as a float tells apart
  const float share = float(Next() >> 40) / float(most);
  return std::clamp(low + (high - low) * share, std::min(low, high), std::max(low, high));
}

Random& Random::Shared() { return *shared; }

}  // namespace engine
