/*
 * Draws random numbers from a generator that engine::PerRoot holds, seeded from the engine's
 * shared one. The public functions take the generator's lock and then call Real or Whole, which
 * don't lock themselves. That lets NextUnique draw several times under one lock; std::mutex can't
 * be taken twice by the same thread.
 */
#include "sequencing/static_random.h"

#include <mutex>
#include <stdexcept>

#include "engine/per_root.h"
#include "engine/random.h"

namespace sequencing {

namespace {

struct Generator {
  std::mutex lock;
  engine::Random random{engine::Random::Shared().Next()};

  double Real() { return double(random.Next() >> 11) * 0x1p-53; }
  int Whole(int minValue, int maxValue) {
    if (maxValue < minValue) throw std::invalid_argument("The maximum is below the minimum.");
    // The maximum is excluded: for 3 and 7, a Real of 0.5 gives 3 + 2 = 5. The width is taken in
    // 64 bits because it can exceed an int.
    return int(minValue + int64_t(Real() * double(int64_t(maxValue) - minValue)));
  }
};
engine::PerRoot<Generator> generator;

}  // namespace

int StaticRandom::Next() { return Next(0, INT32_MAX); }
int StaticRandom::Next(int maxValue) { return Next(0, maxValue); }

int StaticRandom::Next(int minValue, int maxValue) {
  std::lock_guard guard(generator->lock);
  return generator->Whole(minValue, maxValue);
}

double StaticRandom::NextDouble() {
  std::lock_guard guard(generator->lock);
  return generator->Real();
}

void StaticRandom::NextBytes(std::span<uint8_t> buffer) {
  std::lock_guard guard(generator->lock);
  for (uint8_t& byte : buffer) byte = uint8_t(generator->random.Next() >> 56);
}

// After five draws equal to lastValue it steps to a neighbour, down or up at even odds, wrapping
// at the ends: in 0 to 3, going down from 0 gives 2.
void StaticRandom::NextUnique(int& lastValue, int minValue, int maxValue) {
  std::lock_guard guard(generator->lock);
  for (int tries = 0; tries < 5; ++tries) {
    int value = generator->Whole(minValue, maxValue);
    if (value == lastValue) continue;
    lastValue = value;
    return;
  }
  if (generator->Whole(0, 100) < 50)
    lastValue = lastValue <= minValue ? maxValue - 1 : lastValue - 1;
  else
    lastValue = lastValue >= maxValue - 1 ? minValue : lastValue + 1;
}

}  // namespace sequencing
