#pragma once
// Small questions about points, segments and triangles. Blend trees ask for the nearest point of a triangle.
#include <array>

#include "engine/geometry/math.h"

namespace game::Geometry {

using engine::Vec2;
using engine::Vec3;

inline constexpr Vec3 Axis[] = {engine::kRight, engine::kUp, engine::kForward};

// Surfaces count as inside.
Vec3 GetClosestPointOnLineSegment(Vec3 point, Vec3 start, Vec3 end);
bool IsPointInCapsule(Vec3 point, Vec3 start, Vec3 end, float radius);
bool IsPointInBox(Vec3 point, Vec3 centre, Vec3 extents);
bool IsPointInSphere(Vec3 point, Vec3 centre, float radius);

// The point that they give is zero after a miss.
bool IntersectLineRectangle(Vec2 a, Vec2 b, engine::Rect rectangle, Vec2& entry);        // false when it starts inside
bool IntersectLineSphere(Vec3 start, Vec3 end, Vec3 centre, float radius, Vec3& entry);  // of the whole line
bool IntersectLineLine2D(Vec2 a1, Vec2 b1, Vec2 a2, Vec2 b2, Vec2& crossing, float epsilon);  // not so near their ends

// Turns a unit direction back onto the cone around `initial`; false when it lies inside.
bool VectorConeClamp(Vec3 initial, float degrees, Vec3& direction);

Vec2 GetBarycentricFromPosition(Vec3 a, Vec3 b, Vec3 c, Vec3 p);             // the weights of c and b, in this order
Vec3 GetPositionFromBarycentric(Vec3 a, Vec3 b, Vec3 c, Vec2 pair);          // those of b and c
Vec3 GetClosestPointOnTriangle(Vec3 a, Vec3 b, Vec3 c, Vec3 p, Vec2& pair);  // those of b and c
float GetTriangleArea(Vec3 a, Vec3 b, Vec3 c);
bool IsPositionInTriangle(Vec3 a, Vec3 b, Vec3 c, Vec3 p, float epsilon);

bool IntersectTriangleTriangle(Vec3 v0, Vec3 v1, Vec3 v2, Vec3 u0, Vec3 u1, Vec3 u2);  // touching counts
// Only crossing edges count, so one that lies inside the other doesn't.
bool IntersectTriangleTriangleEdge2D(const std::array<Vec2, 3>& a, const std::array<Vec2, 3>& b, float epsilon);

}  // namespace game::Geometry
