#pragma once
#include "engine/objects/object.h"

namespace game {

// Trying a weapon for a while.
class WeaponTrailUIMgr : public engine::Object {
 public:
  void Init() {}
};

}  // namespace game
