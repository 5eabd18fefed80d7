#pragma once
// The foundation's enumerations with their names.
#include "engine/content/enum_names.h"

namespace game {

ENUM(LogLevel, VERBOSE, DEBUG, INFO, WARN, ERROR, NONE);
ENUM(EngineObjectsPoolResetStrategy, EAGER, LAZY);  // reset at the return and when made, or when taken
ENUM(ScreenOrientation, Portrait = 1, PortraitUpsideDown, LandscapeLeft, LandscapeRight);

}  // namespace game
