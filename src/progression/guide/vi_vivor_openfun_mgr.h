#pragma once
#include "engine/objects/world.h"

namespace game {

// Which features the player has unlocked.
class ViVivorOpenfunMgr : public engine::Object {
 public:
  void Init() { engine::Unbuilt("unlocking features"); }

  bool mVorodMall = false;  // the mall
};

}  // namespace game
