/*
 * Answers questions of distance, containment and crossing for points, segments, boxes, spheres and
 * triangles. The functions keep no state between calls and hand extra results back through
 * reference parameters. The nearest point of a triangle is found through barycentric pairs, whose
 * order differs between the functions, so check which corner comes first before passing a pair on.
 * Triangle against triangle is decided by projecting onto a line and comparing the intervals that
 * result.
 */
#include "animation/geometry.h"

#include <limits>

namespace game::Geometry {

namespace {

using Triangle = std::array<Vec3, 3>;
constexpr float kInfinity = std::numeric_limits<float>::infinity();

// Zero when the two are parallel, which is how IntersectLineLine2D notices parallel lines.
float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
// Not of unit length: it is as long as twice the triangle's area, which GetTriangleArea relies on.
Vec3 Normal(const Triangle& t) { return glm::cross(t[1] - t[0], t[2] - t[0]); }

// How far along the segment its point nearest to `point` lies, 0 to 1.
float ShareOfSegment(Vec3 point, Vec3 start, Vec3 end) {
  const Vec3 way = end - start;
  // A segment this short counts as its start, since the division would go by almost zero. On a
  // segment from 0 to 4, a point at 6 gives 24 / 16 = 1.5, clamped to 1, the end.
  return glm::length(way) < 0.00001f ? 0 : engine::Clamp01(glm::dot(way, point - start) / glm::dot(way, way));
}

// One edge of a Liang-Barsky clipping: narrows the stretch of the line that lies inside.
bool CheckLiangBrasky(float p, float q, float& enters, float& leaves) {
  // The line runs inwards across the edge when p is negative and outwards when it is positive.
  // With p zero it runs parallel to the edge, and q alone tells whether it is on the inner side.
  if (p < 0) enters = std::max(enters, q / p);
  if (p > 0) leaves = std::min(leaves, q / p);
  return p != 0 || q >= 0;
}

// Starts empty, with low above high, so the first Include sets both ends and an empty interval
// overlaps no finite one.
struct Interval {
  float low = kInfinity, high = -kInfinity;
  void Include(float value) {
    low = std::min(low, value);
    high = std::max(high, value);
  }
  bool Overlaps(const Interval& other) const { return low <= other.high && other.low <= high; }
};

// Where a triangle meets the plane of another, measured along `line`; empty when it lies to one side.
Interval CutByPlane(const Triangle& triangle, const Triangle& plane, Vec3 line) {
  const Vec3 normal = Normal(plane);
  Interval cut;
  for (size_t i = 0; i < 3; ++i) {
    const Vec3 from = triangle[i], to = triangle[(i + 1) % 3];
    // These heights are scaled by the normal's length, which changes neither their signs nor the
    // ratio used below.
    const float fromHeight = glm::dot(normal, from - plane[0]), toHeight = glm::dot(normal, to - plane[0]);
    if (fromHeight == 0) cut.Include(glm::dot(line, from));
    // A corner on the plane makes the product zero, so it is counted above and not again as a
    // crossing. Heights of 3 and -1 cross at 3 / (3 + 1) = 0.75 of the edge.
    if (fromHeight * toHeight < 0)
      cut.Include(glm::dot(line, engine::LerpUnclamped(from, to, fromHeight / (fromHeight - toHeight))));
  }
  return cut;
}

// For two triangles in one plane: whether an edge of the first keeps them apart.
bool EdgeSeparates(const Triangle& first, const Triangle& second) {
  for (size_t i = 0; i < 3; ++i) {
    // Lies in the common plane at right angles to the edge. If the projections onto it leave a
    // gap, the triangles are apart.
    const Vec3 across = glm::cross(Normal(first), first[(i + 1) % 3] - first[i]);
    Interval own, other;
    for (Vec3 corner : first) own.Include(glm::dot(across, corner));
    for (Vec3 corner : second) other.Include(glm::dot(across, corner));
    if (!own.Overlaps(other)) return true;
  }
  return false;
}

}  // namespace

Vec3 GetClosestPointOnLineSegment(Vec3 point, Vec3 start, Vec3 end) {
  return engine::LerpUnclamped(start, end, ShareOfSegment(point, start, end));
}

bool IsPointInCapsule(Vec3 point, Vec3 start, Vec3 end, float radius) {
  return IsPointInSphere(point, GetClosestPointOnLineSegment(point, start, end), radius);
}

// The box stands along the world's axes, and `extents` are half its sizes.
bool IsPointInBox(Vec3 point, Vec3 centre, Vec3 extents) {
  return glm::all(glm::lessThanEqual(glm::abs(point - centre), extents));
}

bool IsPointInSphere(Vec3 point, Vec3 centre, float radius) { return glm::distance(point, centre) <= radius; }

bool IntersectLineRectangle(Vec2 a, Vec2 b, engine::Rect rectangle, Vec2& entry) {
  const Vec2 way = b - a, low(rectangle.x, rectangle.y), high = low + Vec2(rectangle.width, rectangle.height);
  float enters = -kInfinity, leaves = kInfinity;
  entry = Vec2(0);
  for (int axis = 0; axis < 2; ++axis) {
    // From (-2, 1) to (2, 1) against a rectangle from (0, 0) to (2, 2), the x axis gives enters =
    // 0.5 and leaves = 1, the y axis only confirms that the line lies between, and the entry is
    // (0, 1).
    if (!CheckLiangBrasky(-way[axis], a[axis] - low[axis], enters, leaves)) return false;
    if (!CheckLiangBrasky(way[axis], high[axis] - a[axis], enters, leaves)) return false;
  }
  // Shares of the segment: below 0 the edge was crossed before the start, above 1 it comes after
  // the end. A segment of no length inside keeps minus infinity and also ends here.
  if (enters < 0 || enters > leaves || enters > 1) return false;
  entry = a + way * enters;
  return true;
}

bool IntersectLineSphere(Vec3 start, Vec3 end, Vec3 centre, float radius, Vec3& entry) {
  const Vec3 direction = engine::Normalized(end - start), offset = start - centre;
  const float along = glm::dot(direction, offset);
  const float discriminant = along * along - (glm::dot(offset, offset) - radius * radius);
  // The nearer of the two crossings, which may lie behind `start`. With the start 5 before the
  // centre and a radius of 2, along is -5 and the discriminant 4, so the entry is 3 ahead.
  entry = discriminant < 0 ? Vec3(0) : start - direction * (along + std::sqrt(discriminant));
  return discriminant >= 0;
}

bool IntersectLineLine2D(Vec2 a1, Vec2 b1, Vec2 a2, Vec2 b2, Vec2& crossing, float epsilon) {
  const Vec2 first = b1 - a1, second = b2 - a2, offset = a1 - a2;
  const float area = Cross(first, second);
  auto isWithin = [&](float share) { return share >= epsilon && share <= 1 - epsilon; };
  crossing = Vec2(0);
  // Parallel lines must be refused before the divisions, even when they lie on each other.
  if (area == 0 || !isWithin(Cross(second, offset) / area) || !isWithin(Cross(first, offset) / area)) return false;
  crossing = a1 + first * (Cross(second, offset) / area);
  return true;
}

bool VectorConeClamp(Vec3 initial, float degrees, Vec3& direction) {
  // Both vectors must have unit length for the dot product to be a cosine. It falls as the angle
  // grows: for 30 degrees the limit is 0.866, so a direction 60 degrees away, at 0.5, is turned
  // back.
  if (std::cos(degrees * engine::kDegreesToRadians) < glm::dot(initial, direction)) return false;
  const Vec3 axis = glm::cross(initial, direction);
  // A direction straight along or against `initial` gives no axis to turn about, so the up axis
  // stands in.
  direction =
      engine::AngleAxis(degrees, glm::dot(axis, axis) < 0.0000001f ? engine::kUp : glm::normalize(axis)) * initial;
  return true;
}

Vec2 GetBarycentricFromPosition(Vec3 a, Vec3 b, Vec3 c, Vec3 p) {
  const Vec3 toC = c - a, toB = b - a, toP = p - a;
  const float cc = glm::dot(toC, toC), cb = glm::dot(toC, toB), bb = glm::dot(toB, toB);
  const float cp = glm::dot(toC, toP), bp = glm::dot(toB, toP);
  // A point off the plane gets the weights of its foot. The corners must not lie on one line, or
  // the divisor is zero.
  return Vec2(bb * cp - cb * bp, cc * bp - cb * cp) / (cc * bb - cb * cb);
}

Vec3 GetPositionFromBarycentric(Vec3 a, Vec3 b, Vec3 c, Vec2 pair) { return a + (b - a) * pair.x + (c - a) * pair.y; }

// Over the triangle it is the foot of the point; anywhere else it lies on an edge.
Vec3 GetClosestPointOnTriangle(Vec3 a, Vec3 b, Vec3 c, Vec3 p, Vec2& pair) {
  if (IsPositionInTriangle(a, b, c, p, 0)) {
    // Passing c before b turns the order of the weights around, so that b's comes first as
    // GetPositionFromBarycentric expects.
    pair = GetBarycentricFromPosition(a, c, b, p);
  } else {
    const float onBc = ShareOfSegment(p, b, c);
    const std::array<Vec2, 3> onEdges = {Vec2(ShareOfSegment(p, a, b), 0), Vec2(0, ShareOfSegment(p, a, c)),
                                         Vec2(1 - onBc, onBc)};
    pair = std::ranges::min(onEdges, {},
                            [&](Vec2 at) { return glm::distance(GetPositionFromBarycentric(a, b, c, at), p); });
  }
  return GetPositionFromBarycentric(a, b, c, pair);
}

float GetTriangleArea(Vec3 a, Vec3 b, Vec3 c) { return glm::length(Normal({a, b, c})) / 2; }

bool IsPositionInTriangle(Vec3 a, Vec3 b, Vec3 c, Vec3 p, float epsilon) {
  const Vec2 pair = GetBarycentricFromPosition(a, b, c, p);
  // The tolerance is in weights, not in units of length, so it grows with the triangle.
  return pair.x >= -epsilon && pair.y >= -epsilon && pair.x + pair.y <= 1 + epsilon;
}

// Each meets the other's plane on the line that both planes share; they intersect when those stretches overlap.
bool IntersectTriangleTriangle(Vec3 v0, Vec3 v1, Vec3 v2, Vec3 u0, Vec3 u1, Vec3 u2) {
  const Triangle v{v0, v1, v2}, u{u0, u1, u2};
  // Needs its own way out: `line` would be zero, every projection too, and any two triangles in
  // one plane would seem to overlap. Both triangles' edges must be tried, as either may hold the
  // one that separates.
  const bool samePlane = std::ranges::all_of(v, [&](Vec3 corner) { return glm::dot(Normal(u), corner - u0) == 0; });
  if (samePlane) return !EdgeSeparates(v, u) && !EdgeSeparates(u, v);
  const Vec3 line = glm::cross(Normal(v), Normal(u));
  return CutByPlane(v, u, line).Overlaps(CutByPlane(u, v, line));
}

bool IntersectTriangleTriangleEdge2D(const std::array<Vec2, 3>& a, const std::array<Vec2, 3>& b, float epsilon) {
  Vec2 crossing;
  for (size_t i = 0; i < 3; ++i)
    for (size_t j = 0; j < 3; ++j)
      if (IntersectLineLine2D(a[i], a[(i + 1) % 3], b[j], b[(j + 1) % 3], crossing, epsilon)) return true;
  return false;
}

}  // namespace game::Geometry
