#pragma once
// The foundation's enumerations with their names.
#include "engine/enum_names.h"

namespace game {

ENUM(LogLevel, VERBOSE, DEBUG, INFO, WARN, ERROR, NONE);

}  // namespace game
