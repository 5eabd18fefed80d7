#pragma once
// Sequences blend and bend by the formulas that the rest of the game uses.
#include "foundation/util/interpolation.h"

namespace sequencing {

using PloverInterpolation = game::Interpolation;

}  // namespace sequencing
