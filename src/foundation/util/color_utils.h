#pragma once
// Colours as integers, and as hue, saturation and brightness.
#include <cstdint>
#include <string>

#include "engine/geometry/math.h"

namespace game {

// Unused in this edition.
struct HsbColor {
  float h = 0;  // 0 to 1 for the whole circle
  float s = 0, b = 0, a = 1;

  static HsbColor FromColor(engine::Color color);
  engine::Color ToColor() const;
  std::string ToText() const;
  static HsbColor Lerp(HsbColor a, HsbColor b, float t);  // the shorter way round the circle
};

// Unused in this edition.
class ColorUtils {
 public:
  // Red in the lowest byte, then green, blue and alpha.
  static engine::Color IntToColor32(int packed);
  static int Color32ToInt(engine::Color color);
};

}  // namespace game
