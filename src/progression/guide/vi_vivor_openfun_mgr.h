#pragma once
#include "engine/objects/world.h"

namespace game {

// Which features the player has unlocked.
class ViVivorOpenfunMgr : public engine::Object {
 public:
  void Init() { engine::Unbuilt("unlocking features"); }
  void FireAction() { engine::Unbuilt("unlocking features"); }  // the popup of a new feature has closed

  bool mVorodMall = false;  // the mall
  bool mVorodZIZ = false;   // endless runs
};

}  // namespace game
