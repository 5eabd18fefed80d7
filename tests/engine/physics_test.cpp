// Boxes swept against boxes and rays: what the hero's steps, walls and roofs rely on.
#include <gtest/gtest.h>

#include "engine/geometry/physics.h"
#include "engine/geometry/random.h"

namespace engine {
namespace {

const Box kHero{{0, 1, 0}, {0.3f, 0.8f, 0.3f}};

TEST(Sweep, FindsTheFaceItMeets) {
  // The near face of the wall is at 5 - 0.5 = 4.5 and the hero's front at 0.3, so they meet after
  // 4.2. The floor case works alike: the hero's bottom is at 0.2, the floor's top at -1, which
  // leaves 1.2.
  Box wall{{0, 1, 5}, {1, 1, 0.5f}};
  struct {
    const char* what;
    Vec3 direction;
    float length;
    Box target;
    float distance;  // below 0: no hit
    Vec3 normal;
  } cases[] = {
      {"into a wall", {0, 0, 1}, 10, wall, 4.2f, {0, 0, -1}},
      {"exactly as far", {0, 0, 1}, 4.2f, wall, 4.2f, {0, 0, -1}},
      {"too short", {0, 0, 1}, 4.1f, wall, -1, {}},
      {"away from it", {0, 0, -1}, 10, wall, -1, {}},
      {"past its side", {0, 0, 1}, 10, {{2, 1, 5}, {1, 1, 0.5f}}, -1, {}},
      {"down on the floor", {0, -1, 0}, 3, {{0, -1.5f, 0}, {5, 0.5f, 5}}, 1.2f, {0, 1, 0}},
      {"inside, the way up is shortest", {0, 0, 1}, 1, {{0, 0, 0}, {2, 0.5f, 2}}, 0, {0, 1, 0}},
      {"inside without a move", {0, 0, 1}, 0, {{0, 1, 0}, {2, 2, 2}}, 0, {1, 0, 0}},
      {"a box turned by 45 degrees, edge first",
       {0, 0, 1},
       10,
       {{0, 1, 5}, {1, 1, 1}, EulerRotation({0, 45, 0})},
       5 - std::sqrt(2.0f) - 0.3f,
       {}},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.what);
    auto hit = SweepBox(kHero, c.direction, c.length, c.target);
    // A distance of 0 expects a hit as well: it stands for boxes that overlap before the move
    // begins.
    ASSERT_EQ(hit.has_value(), c.distance >= 0);
    if (!hit) continue;
    EXPECT_NEAR(hit->distance, c.distance, 1e-4f);
    // An empty normal in the table skips this comparison. With an edge first, two faces meet the
    // hero equally, so only the distance and the unit length are checked.
    if (c.normal != Vec3(0)) {
      EXPECT_NEAR(glm::distance(hit->normal, c.normal), 0, 1e-4f);
    }
    EXPECT_NEAR(glm::length(hit->normal), 1, 1e-4f);
  }
}

// Just before the reported contact the boxes must be apart, just after it they must overlap.
TEST(Sweep, AgreesWithOverlapAnywhere) {
  // The fixed seed gives the same pairs of boxes in each run, so the index printed by a failure
  // leads back to its case.
  Random random(7);
  auto vector = [&](float most) {
    return Vec3{random.Range(-most, most), random.Range(-most, most), random.Range(-most, most)};
  };
  int hits = 0;
  for (int i = 0; i < 20000; ++i) {
    Box a{vector(3), Vec3(0.2f) + glm::abs(vector(1)), EulerRotation(vector(180))};
    Box b{vector(3), Vec3(0.2f) + glm::abs(vector(1)), EulerRotation(vector(180))};
    Vec3 direction = Normalized(vector(1));
    auto hit = SweepBox(a, direction, 5, b);
    // Near contacts are left out because the step back of 0.002 must still end ahead of the start,
    // where the boxes are apart.
    if (!hit || hit->distance < 0.01f) continue;
    ++hits;
    Box before = a, after = a;
    before.center += direction * (hit->distance - 0.002f);
    after.center += direction * (hit->distance + 0.0002f);  // a graze ends soon
    // A sweep of length 0 is a plain overlap test.
    EXPECT_FALSE(SweepBox(before, direction, 0, b)) << i;
    EXPECT_TRUE(SweepBox(after, direction, 0, b)) << i;
  }
  // Fails if the filter above leaves too few pairs for the loop to prove anything.
  EXPECT_GT(hits, 1000);
}

TEST(Ray, HitsFromOutsideOnly) {
  Box box{{0, 0, 5}, {1, 1, 1}};
  EXPECT_NEAR(RayHitsBox({0, 0, 0}, {0, 0, 1}, 10, box)->distance, 4, 1e-5f);
  // The ray begins at the box's centre, and a start inside is no hit.
  EXPECT_FALSE(RayHitsBox({0, 0, 5}, {0, 0, 1}, 10, box));
  EXPECT_FALSE(RayHitsBox({0, 0, 0}, {0, 0, 1}, 3.9f, box));
  EXPECT_FALSE(RayHitsBox({1.1f, 0, 0}, {0, 0, 1}, 10, box));
  EXPECT_NEAR(glm::distance(RayHitsBox({0, 5, 5}, {0, -1, 0}, 10, box)->normal, kUp), 0, 1e-5f);
}

}  // namespace
}  // namespace engine
