#pragma once
#include "engine/world.h"

namespace game {

// The boss fight of a run.
class BossFightController : public engine::Component {
 public:
  bool isBossShow() const { return false; }  // its scene exists
  void IniActiveBossData(bool /*newBoss*/) { engine::Unbuilt("boss fights"); }
  void StartRun(engine::Vec3 /*position*/, bool /*once*/) {}
  void EndRun() {}
  void ResetBossPositionToCharacterPosition() {}

  bool BossPlayIn = false;  // a fight has begun and isn't over
  int QTEState = 0;  // of the quick-time event that runs
};

}  // namespace game
