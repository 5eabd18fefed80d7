#pragma once
#include "engine/objects/world.h"

namespace game {

// The arena's shop.
class ZIZShopManager : public engine::Object {
 public:
  void Init() { engine::Unbuilt("the arena's shop"); }
};

}  // namespace game
