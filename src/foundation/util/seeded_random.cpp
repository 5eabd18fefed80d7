#include "foundation/util/seeded_random.h"

#include "foundation/logging/assert.h"
#include "foundation/util/time_utils.h"

namespace game {

namespace {

constexpr int32_t kBig = 2147483647, kSeed = 161803398;

int32_t Wrapped(int32_t a, int32_t b) { return int32_t(uint32_t(a) - uint32_t(b)); }
int32_t Difference(int32_t a, int32_t b) {
  const int32_t d = Wrapped(a, b);
  return d < 0 ? int32_t(uint32_t(d) + uint32_t(kBig)) : d;
}

}  // namespace

SeededRandom::SeededRandom() : SeededRandom(int(TimeUtils::CurrentTimeMillis())) {}

SeededRandom::SeededRandom(int seed) {
  int32_t mj = Wrapped(kSeed, seed < 0 ? Wrapped(0, seed) : seed), mk = 1;
  seedArray_[55] = mj;
  for (int i = 1; i < 55; ++i) {
    int32_t& place = seedArray_[21 * i % 55];
    place = mk;
    mk = Difference(mj, mk);
    mj = place;
  }
  for (int pass = 0; pass < 4; ++pass) {
    for (int i = 1; i < 56; ++i) seedArray_[i] = Difference(seedArray_[i], seedArray_[1 + (i + 30) % 55]);
  }
}

double SeededRandom::Sample() {
  if (++inext_ >= 56) inext_ = 1;
  if (++inextp_ >= 56) inextp_ = 1;
  const int32_t drawn = Difference(seedArray_[inext_], seedArray_[inextp_]);
  seedArray_[inext_] = drawn;
  return drawn * (1.0 / kBig);
}

int SeededRandom::Next() { return int(Sample() * kBig); }
int SeededRandom::Next(int max) {
  if (max < 0) throw ArgumentRangeError("Max value is less than min value.", "max");
  return int(Sample() * max);
}
int SeededRandom::Next(int min, int max) {
  if (min > max) throw ArgumentRangeError("Min value is greater than max value.", "min");
  const int64_t range = int64_t(max) - min;
  return range <= 1 ? min : int(min + int64_t(Sample() * double(range)));
}
void SeededRandom::NextBytes(std::span<uint8_t> buffer) {
  for (uint8_t& byte : buffer) byte = uint8_t(Sample() * 256);
}

}  // namespace game
