#include "foundation/util/static_random.h"

#include <limits>
#include <mutex>

#include "engine/per_root.h"
#include "engine/random.h"
#include "foundation/logging/assert.h"

namespace game {

using namespace engine;

namespace {

struct Generator {
  Random random{Random::Shared().Next()};
};
std::mutex lock;
PerRoot<Generator> generator;

int Draw(int min, int max) { return generator->random.Range(min, max); }

}  // namespace

int StaticRandom::Next() { return Next(0, std::numeric_limits<int>::max()); }
int StaticRandom::Next(int max) { return Next(0, max); }
int StaticRandom::Next(int min, int max) {
  if (max < min) throw ArgumentRangeError("The largest value is below the smallest.", "max");
  std::lock_guard guard(lock);
  return Draw(min, max);
}

void StaticRandom::NextUnique(int& last, int min, int max) {
  std::lock_guard guard(lock);
  for (int i = 0; i < 5; ++i) {
    if (int drawn = Draw(min, max); drawn != last) {
      last = drawn;
      return;
    }
  }
  if (Draw(0, 100) < 50)
    last = last - 1 < min ? max - 1 : last - 1;
  else
    last = last + 1 < max ? last + 1 : min;
}

void StaticRandom::NextBytes(std::span<uint8_t> buffer) {
  std::lock_guard guard(lock);
  for (uint8_t& byte : buffer) byte = uint8_t(generator->random.Next());
}

double StaticRandom::NextDouble() {
  std::lock_guard guard(lock);
  return double(generator->random.Next() >> 11) * 0x1p-53;
}

}  // namespace game
