#include "foundation/util/color_utils.h"

#include "engine/text/format.h"

namespace game {

using namespace engine;

HsbColor HsbColor::FromColor(Color c) {
  const float max = std::max({c.r, c.g, c.b}), min = std::min({c.r, c.g, c.b}), dif = max - min;
  if (max <= 0) return {0, 0, 0, c.a};
  float hue = 0;
  if (dif > 0) {
    if (c.g == max)
      hue = (c.b - c.r) / dif * 60 + 120;
    else if (c.b == max)
      hue = (c.r - c.g) / dif * 60 + 240;
    else
      hue = (c.g - c.b) / dif * 60;
    if (hue < 0) hue += 360;
  }
  return {hue / 360, dif / max, max, c.a};
}

Color HsbColor::ToColor() const {
  const float max = b, dif = b * s, min = max - dif, hue = h * 360;
  const float up = std::fmod(hue, 120.0f) * dif / 60 + min;            // rises in the first half of a third
  const float down = (120 - std::fmod(hue, 120.0f)) * dif / 60 + min;  // falls in the second
  Color c{0, 0, 0, a};
  if (s == 0)
    c = {b, b, b, a};
  else if (hue < 60)
    c = {max, up, min, a};
  else if (hue < 120)
    c = {down, max, min, a};
  else if (hue < 180)
    c = {min, max, up, a};
  else if (hue < 240)
    c = {min, down, max, a};
  else if (hue < 300)
    c = {up, min, max, a};
  else if (hue < 360)
    c = {max, min, down, a};
  else if (hue == 360)
    c = {max, min, min, a};
  return {Clamp01(c.r), Clamp01(c.g), Clamp01(c.b), a};
}

std::string HsbColor::ToText() const { return Format("H:{0} S:{1} B:{2}", h, s, b); }

HsbColor HsbColor::Lerp(HsbColor from, HsbColor to, float t) {
  HsbColor mixed{from.h, from.s, engine::Lerp(from.b, to.b, t), engine::Lerp(from.a, to.a, t)};
  if (from.b == 0 || to.b == 0) {  // black has no hue of its own
    const HsbColor& seen = from.b == 0 ? to : from;
    mixed.h = seen.h;
    mixed.s = seen.s;
    return mixed;
  }
  if (from.s == 0)
    mixed.h = to.h;
  else if (to.s != 0)
    mixed.h = Repeat(LerpAngle(from.h * 360, to.h * 360, t), 360) / 360;
  mixed.s = engine::Lerp(from.s, to.s, t);
  return mixed;
}

Color ColorUtils::IntToColor32(int packed) {
  auto channel = [&](int shift) { return float(uint32_t(packed) >> shift & 255) / 255; };
  return {channel(0), channel(8), channel(16), channel(24)};
}

int ColorUtils::Color32ToInt(Color c) {
  auto channel = [](float value, int shift) { return uint32_t(RoundToInt(Clamp01(value) * 255)) << shift; };
  return int(channel(c.r, 0) | channel(c.g, 8) | channel(c.b, 16) | channel(c.a, 24));
}

}  // namespace game
