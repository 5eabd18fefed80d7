#pragma once
#include "engine/objects/object.h"
#include "engine/objects/world.h"

namespace game {

// The stories told as the worlds are built up.
class BuildStoryManager : public engine::Object {
 public:
  BuildStoryManager() { engine::Unbuilt("the builder's stories"); }
};

}  // namespace game
