#pragma once
#include "engine/objects/world.h"

namespace game {

// The details of an item over whatever screen asked for them.
class ItemShowTips : public engine::Component {
 public:
  void Open(int /*itemId*/, int /*count*/, bool /*isEquipped*/) { engine::Unbuilt("item tips"); }
};

}  // namespace game
