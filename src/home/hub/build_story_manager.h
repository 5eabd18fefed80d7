#pragma once
#include "engine/objects/object.h"

namespace game {

// The stories told as the worlds are built up.
class BuildStoryManager : public engine::Object {};

}  // namespace game
