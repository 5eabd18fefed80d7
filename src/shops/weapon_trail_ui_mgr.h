#pragma once
#include "engine/object.h"

namespace game {

// Trying a weapon for a while.
class WeaponTrailUIMgr : public engine::Object {
 public:
  void Init() {}
};

}  // namespace game
