#pragma once
#include "engine/object.h"

namespace game {

// Fetches the bundles of worlds.
class WorldLoader : public engine::Object {};

}  // namespace game
