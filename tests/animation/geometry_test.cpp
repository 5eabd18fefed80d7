#include "animation/geometry.h"

#include <gtest/gtest.h>

namespace game::Geometry {
namespace {

template <class V>
bool Near(V a, std::type_identity_t<V> b) {
  return glm::distance(a, b) < 1e-4f;
}

constexpr Vec3 a(0, 0, 0), b(2, 0, 0), c(0, 2, 0);

TEST(Geometry, TheClosestPointOfATriangleInEachOfItsRegions) {
  const std::pair<Vec3, Vec2> cases[] = {
      {{0.5f, 1, 7}, {0.25f, 0.5f}}, {{-1, -1, 0}, {0, 0}},   {{5, -1, 0}, {1, 0}},       {{-1, 5, 0}, {0, 1}},
      {{1, -3, 0}, {0.5f, 0}},       {{-3, 1, 0}, {0, 0.5f}}, {{3, 2, 1}, {0.75f, 0.25f}}};
  for (auto [point, wanted] : cases) {
    Vec2 pair;
    EXPECT_TRUE(Near(GetClosestPointOnTriangle(a, b, c, point, pair), Vec3(wanted * 2.0f, 0)))
        << point.x << " " << point.y;
    EXPECT_TRUE(Near(pair, wanted));
  }
  EXPECT_TRUE(Near(GetBarycentricFromPosition(a, b, c, c), {1, 0}));
  EXPECT_FLOAT_EQ(GetTriangleArea(a, b, c), 2);
}

TEST(Geometry, SegmentsEnterShapes) {
  Vec2 flat;
  EXPECT_TRUE(IntersectLineRectangle({-1, 0.5f}, {2, 0.5f}, {0, 0, 1, 1}, flat) && Near(flat, {0, 0.5f}));
  EXPECT_FALSE(IntersectLineRectangle({0.5f, 0.5f}, {2, 0.5f}, {0, 0, 1, 1}, flat));
  EXPECT_FALSE(IntersectLineRectangle({-1, 2}, {2, 2}, {0, 0, 1, 1}, flat));
  EXPECT_TRUE(IntersectLineLine2D({0, 0}, {4, 0}, {1, -1}, {1, 3}, flat, 0.01f) && Near(flat, {1, 0}));
  EXPECT_FALSE(IntersectLineLine2D({0, 0}, {4, 0}, {0, 1}, {4, 1}, flat, 0));
  Vec3 point;
  EXPECT_TRUE(IntersectLineSphere({-5, 0, 0}, {3, 0, 0}, a, 1, point) && Near(point, {-1, 0, 0})) << "of any length";
  EXPECT_FALSE(IntersectLineSphere({-5, 2, 0}, {3, 2, 0}, a, 1, point));
  EXPECT_TRUE(IsPointInCapsule({3, 0, 0}, a, b, 1));
  EXPECT_FALSE(IsPointInCapsule({3, 0.1f, 0}, a, b, 1));
  EXPECT_TRUE(Near(GetClosestPointOnLineSegment(c, b, b), b));
}

TEST(Geometry, ADirectionIsClampedToItsCone) {
  Vec3 direction = -engine::kForward;
  EXPECT_TRUE(VectorConeClamp(engine::kForward, 90, direction) && Near(direction, engine::kRight));
  direction = engine::kUp;
  EXPECT_TRUE(VectorConeClamp(engine::kForward, 30, direction) && Near(direction, {0, 0.5f, 0.86603f}));
  EXPECT_FALSE(VectorConeClamp(engine::kForward, 31, direction));
}

TEST(Geometry, TrianglesIntersect) {
  EXPECT_TRUE(IntersectTriangleTriangle(a, b, c, {0.5f, 0.5f, -1}, {0.5f, 0.5f, 1}, {5, 5, 0})) << "pierced";
  EXPECT_FALSE(IntersectTriangleTriangle(a, b, c, {2, 2, -1}, {2, 2, 1}, {5, 5, 0})) << "beside it";
  EXPECT_FALSE(IntersectTriangleTriangle(a, b, c, {0, 0, 1}, {2, 0, 1}, {0, 2, 1})) << "above it";
  EXPECT_TRUE(IntersectTriangleTriangle(a, b, c, {0.1f, 0.1f, 0}, {0.5f, 0.1f, 0}, {0.1f, 0.5f, 0})) << "within it";
  EXPECT_FALSE(IntersectTriangleTriangle(a, b, c, {2, 2, 0}, {3, 1, 0}, {1, 3.5f, 0})) << "apart in one plane";
  const std::array<Vec2, 3> large{{{0, 0}, {9, 0}, {0, 9}}};
  EXPECT_FALSE(IntersectTriangleTriangleEdge2D(large, {{{1, 1}, {2, 1}, {1, 2}}}, 0));
  EXPECT_TRUE(IntersectTriangleTriangleEdge2D(large, {{{1, 1}, {2, -1}, {1, 2}}}, 0));
}

}  // namespace
}  // namespace game::Geometry
