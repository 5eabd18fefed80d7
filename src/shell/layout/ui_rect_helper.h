#pragma once
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"

namespace game {

// Questions about rectangles in the world, by their corners: lower left, upper left, upper right, lower right. Edges
// count as inside.
struct UiRectHelper {
  using Corners = std::array<engine::Vec3, 4>;

  static bool IsRectIntersectingRect(const Corners& a, const Corners& b) {
    return a[2].y >= b[0].y && a[2].x >= b[0].x && b[2].y >= a[0].y && b[2].x >= a[0].x;
  }
  static bool IsUiRectIntersectingUiRect(const engine::UiRect& a, const engine::UiRect& b) {
    return IsRectIntersectingRect(a.WorldCorners(), b.WorldCorners());
  }
  static bool IsRectWholeInRect(const Corners& a, const Corners& b) {
    return a[0].y >= b[0].y && a[0].x >= b[0].x && b[2].y >= a[2].y && b[2].x >= a[2].x;
  }
  static bool IsUiRectWholeInUiRect(const engine::UiRect& a, const engine::UiRect& b) {
    return IsRectWholeInRect(a.WorldCorners(), b.WorldCorners());
  }
  static bool IsPointInRect(engine::Vec3 p, const Corners& c) {
    return c[0].x <= p.x && p.x <= c[2].x && c[0].y <= p.y && p.y <= c[2].y;
  }
  static bool IsPointInUiRect(engine::Vec3 p, const engine::UiRect& rect) {
    return IsPointInRect(p, rect.WorldCorners());
  }
  static bool IsPointTransformInUiRect(const engine::SceneObject& point, const engine::UiRect& rect) {
    return IsPointInUiRect(point.Position(), rect);
  }
  // (0, 0) at the lower left corner, (1, 1) at the upper right one; beyond them outside.
  static engine::Vec2 GetPointNormalizedPositionInRect(engine::Vec3 p, const Corners& c) {
    return {(p.x - c[0].x) / (c[2].x - c[0].x), (p.y - c[0].y) / (c[2].y - c[0].y)};
  }
  static engine::Vec2 GetPointNormalizedPositionInUiRect(engine::Vec3 p, const engine::UiRect& rect) {
    return GetPointNormalizedPositionInRect(p, rect.WorldCorners());
  }
  static engine::Vec2 GetPointTransformNormalizedPositionInUiRect(const engine::SceneObject& point,
                                                                  const engine::UiRect& rect) {
    return GetPointNormalizedPositionInUiRect(point.Position(), rect);
  }
  static void IfIntersectsShowElseHide(const engine::UiRect& one, const engine::UiRect& two) {
    one.Node().SetActive(IsUiRectIntersectingUiRect(one, two));
  }
};

}  // namespace game
