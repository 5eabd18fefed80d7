#pragma once
#include "engine/objects/world.h"

namespace game {

// The gift for new players.
class NewPlayerGiftUIMgr : public engine::Object {
 public:
  void Init() { engine::Unbuilt("the gift for new players"); }
};

}  // namespace game
