#pragma once
// The colours of content/look.md that code sets.
#include "engine/geometry/math.h"

namespace game {

inline constexpr engine::Color kInk{0.169f, 0.133f, 0.314f, 1};
inline constexpr engine::Color kGold{1, 0.718f, 0.122f, 1};
inline constexpr engine::Color kBerry{0.784f, 0.149f, 0.31f, 1};

constexpr engine::Color PriceColor(bool canPay) { return canPay ? kInk : kBerry; }

}  // namespace game
