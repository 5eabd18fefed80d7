#pragma once
#include "engine/world.h"

namespace game {

// What gadgets cost.
class GadgetsManager : public engine::Object {
 public:
  void Init() { engine::Unbuilt("the prices of gadgets"); }
};

}  // namespace game
