#pragma once
#include "engine/objects/world.h"

namespace game {

// The reward boxes and their timers.
class BoxesManager : public engine::Object {
 public:
  void Init() { engine::Unbuilt("reward boxes"); }
  void ResetDefaultConfig() {}
  void OnLateUpdate() {}
};

}  // namespace game
