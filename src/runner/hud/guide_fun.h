#pragma once
#include "engine/content/enum_names.h"

namespace game {

// What the guide within a run asks for.
ENUM(GuideFun, Up, Down, Left, Right, SlowDown)

}  // namespace game
