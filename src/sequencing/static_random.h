#pragma once
#include "foundation/util/static_random.h"

namespace sequencing {

// The library's own random numbers, apart from the game's.
using StaticRandom = game::RandomNumbers<game::RandomSource::Sequences>;

}  // namespace sequencing
