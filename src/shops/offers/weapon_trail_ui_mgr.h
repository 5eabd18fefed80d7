#pragma once
#include "engine/objects/object.h"
#include "engine/objects/world.h"

namespace game {

// Trying a weapon for a while.
class WeaponTrailUIMgr : public engine::Object {
 public:
  void Init() { engine::Unbuilt("weapon trials"); }
};

}  // namespace game
