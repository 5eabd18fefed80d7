#pragma once
#include "engine/geometry/math.h"

namespace game {

// The game is made for screens at least 4:3 high; on wider ones both sides are left free. Unused in this edition.
class ScreenSettings {
 public:
  static constexpr float MinSupportedAspectRatio = 4.0f / 3;  // height by width
  static bool UseScreenClipping();
  static float SideClippingInPixels();
  static float SideClippingInViewPortCoords();
  static engine::Rect CameraRect();
  static int AdjustedScreenWidth();
  static int AdjustedScreenHeight();
};

}  // namespace game
