/*
 * Checks that a seed fixes the sequence, that ranges keep to their limits and that the shared
 * generator starts over with each root.
 */
#include "engine/geometry/random.h"

#include <gtest/gtest.h>

#include <limits>
#include <set>

#include "engine/objects/per_root.h"

namespace engine {
namespace {

TEST(Random, RepeatsItsSequenceBySeed) {
  Random a(7), b(7), c(8);
  int equal = 0;
  for (int i = 0; i < 100; ++i) {
    const uint64_t next = a.Next();
    EXPECT_EQ(next, b.Next());
    equal += next == c.Next();
  }
  EXPECT_EQ(equal, 0);
}

TEST(Random, StaysWithinItsRange) {
  Random random(1);
  std::set<int> seen;
  float least = 2, most = -2;
  for (int i = 0; i < 10000; ++i) {
    seen.insert(random.Range(-1, 3));
    const float value = random.Range(-1.0f, 1.0f);
    least = std::min(least, value);
    most = std::max(most, value);
    ASSERT_LE(std::abs(value), 1);
  }
  // For whole numbers the upper limit is left out: Range(-1, 3) gives -1 to 2.
  EXPECT_EQ(seen, (std::set<int>{-1, 0, 1, 2}));
  EXPECT_LT(least, -0.99f);
  EXPECT_GT(most, 0.99f);
  EXPECT_EQ(random.Range(5, 5), 5);
  // A reversed range gives its first limit.
  EXPECT_EQ(random.Range(5, 2), 5);
  EXPECT_EQ(random.Range(3.0f, 3.0f), 3);
  constexpr int lowest = std::numeric_limits<int>::min(), highest = std::numeric_limits<int>::max();
  // The width of this range, 2^32 - 1, doesn't fit in an int.
  EXPECT_NE(random.Range(lowest, highest), random.Range(lowest, highest));
}

TEST(Random, EachRootStartsItsSharedSequenceAnew) {
  const uint64_t first = Random::Shared().Next();
  detail::EndRoot();
  EXPECT_EQ(Random::Shared().Next(), first);
  // Ends the root again, so that a later test doesn't continue this sequence.
  detail::EndRoot();
}

}  // namespace
}  // namespace engine
