#include "foundation/util/static_random.h"

#include <limits>
#include <mutex>

#include "engine/geometry/random.h"
#include "engine/objects/per_root.h"
#include "foundation/logging/assert.h"

namespace game {

using namespace engine;

namespace {

struct Generator {
  Random random{Random::Shared().Next()};
};
template <RandomSource source>
std::mutex lock;
template <RandomSource source>
PerRoot<Generator> generator;

}  // namespace

template <RandomSource source>
int RandomNumbers<source>::Next() {
  return Next(0, std::numeric_limits<int>::max());
}

template <RandomSource source>
int RandomNumbers<source>::Next(int min, int max) {
  if (max < min) throw ArgumentRangeError("The largest value is below the smallest.", "max");
  std::lock_guard guard(lock<source>);
  return generator<source>->random.Range(min, max);
}

template <RandomSource source>
void RandomNumbers<source>::NextUnique(int& last, int min, int max) {
  std::lock_guard guard(lock<source>);
  Random& random = generator<source>->random;
  for (int i = 0; i < 5; ++i) {
    if (int drawn = random.Range(min, max); drawn != last) {
      last = drawn;
      return;
    }
  }
  if (random.Range(0, 100) < 50)
    last = last - 1 < min ? max - 1 : last - 1;
  else
    last = last + 1 < max ? last + 1 : min;
}

template <RandomSource source>
void RandomNumbers<source>::NextBytes(std::span<uint8_t> buffer) {
  std::lock_guard guard(lock<source>);
  for (uint8_t& byte : buffer) byte = uint8_t(generator<source>->random.Next() >> 56);
}

template <RandomSource source>
double RandomNumbers<source>::NextDouble() {
  std::lock_guard guard(lock<source>);
  return double(generator<source>->random.Next() >> 11) * 0x1p-53;
}

template class RandomNumbers<RandomSource::Game>;
template class RandomNumbers<RandomSource::Sequences>;

}  // namespace game
